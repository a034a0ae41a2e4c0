namespace Quorvex.Game;

/// <summary>The guild's page of the lobby.</summary>
public sealed partial class UIGuild : UITabWindow
{
    protected override void OnCreate()
    {
        base.OnCreate();
        m_Instance = this;
        ParseConfig();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (m_Instance == this)
            m_Instance = null;
    }
}
