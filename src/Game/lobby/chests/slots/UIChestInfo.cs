using AutoGen;

namespace Quorvex.Game;

/// <summary>What a chest holds at least.</summary>
public sealed class UIChestInfo : Component
{
    private const int MostPromises = 2;

    [Slot] private Label _Class, _Gold, _Card;
    [Slot] private ChestPrefab _Image;

    /// <summary>Materials, then cards from rare to legendary.</summary>
    [Slot] private Node[] m_Promises;
    [Slot] private Label[] m_Counts;

    public CoreID ID { get; private set; } = CoreID.Empty;

    public ChestConfig? Data { get; private set; }

    /// <summary>Without them there is a line less.</summary>
    public bool HasPromises => Array.Exists(m_Promises, static promise => promise.Active);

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
        _Gold.Node.Parent!.Parent!.Active = chest.ResourceMax > 0;
        _Card.Text = $"x{chest.Total}";
        ShowBest([chest.Material, chest.Rare, chest.Epic, chest.Legendary]);
        UILobby.Instance?.ChestWindow?.PlayChestSound(Data.Type);
    }

    /// <summary>There is room for the two best of them.</summary>
    private void ShowBest(ReadOnlySpan<int> counts)
    {
        var shown = 0;
        for (var i = counts.Length - 1; i >= 0; i--)
        {
            m_Counts[i].Text = $"{counts[i]}";
            m_Promises[i].Active = counts[i] > 0 && shown++ < MostPromises;
        }
    }
}
