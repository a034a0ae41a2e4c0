namespace Quorvex.Game;

/// <summary>A badge that shows itself while there is something of its kinds, with their number.</summary>
public sealed class UIBadge : Component
{
    [Slot] private ENotifyID m_Kinds;

    protected override void OnCreate()
    {
        QXNotification.Instance?.OnEVTNotify.Add(OnEVTNotify);
        Show();
    }

    protected override void OnDestroyed() => QXNotification.Instance?.OnEVTNotify.Remove(OnEVTNotify);

    private void OnEVTNotify((ENotifyID Kind, int Count) news)
    {
        if (m_Kinds.HasFlag(news.Kind))
            Show();
    }

    private void Show()
    {
        var count = 0;
        foreach (var kind in Enum.GetValues<ENotifyID>())
            if (int.IsPow2((int)kind) && m_Kinds.HasFlag(kind))
                count += Math.Max(0, QXNotification.Check(kind));
        Node.GetBelow<Label>(inactive: true)?.Text = $"{count}";
        Node.Active = count > 0;
    }
}
