using AutoGen;

namespace Quorvex.Game;

/// <summary>What a chest holds at least.</summary>
public sealed class UIChestInfo : Component
{
    [Slot] private Label _Class, _Gold, _Card;
    [Slot] private ChestPrefab _Image;
    [Slot] private Node m_GoldFact;

    /// <summary>Materials, then cards from rare to legendary.</summary>
    [Slot] private Node[] m_Promises;
    [Slot] private Label[] m_Counts;

    public CoreID ID { get; private set; } = CoreID.Empty;

    public ChestConfig? Data { get; private set; }

    /// <summary>Two facts stand in a line. The number of cards is always there.</summary>
    public int Lines => (1 + (m_GoldFact.Active ? 1 : 0) + m_Promises.Count(static promise => promise.Active) + 1) / 2;

    /// <param name="id">The kind of chest; what is no chest changes nothing.</param>
    public void Assign(CoreID id)
    {
        Data = ChestConfig.Resolve(id.ID);
        ID = Data is null ? CoreID.Empty : id;
        if (Data is null)
            return;
        _Image.ChestType = Data.Type;
        _Class.Text = QXLocalization.Get(KSGlobalString.CHEST_CLASS, Data.Arena);
        var chest = KSChestConfigDataCenter.GetChestConfig(id);
        _Gold.Text = chest.ResourceMax > chest.ResourceMin ? Text.Of($"{chest.ResourceMin:N0} - {chest.ResourceMax:N0}") : Text.Of($"{chest.ResourceMin:N0}");
        m_GoldFact.Active = chest.ResourceMax > 0;
        _Card.Text = $"x{chest.Total}";
        ReadOnlySpan<int> counts = [chest.Material, chest.Rare, chest.Epic, chest.Legendary];
        for (var i = 0; i < counts.Length; i++)
        {
            m_Counts[i].Text = $"{counts[i]}";
            m_Promises[i].Active = counts[i] > 0;
        }
        UILobby.Instance?.ChestWindow?.PlayChestSound(Data.Type);
    }
}
