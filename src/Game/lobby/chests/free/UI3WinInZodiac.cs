namespace Quorvex.Game;

/// <summary>Promises a chest for three wins in a row. While a star sign shines, shards are in it.</summary>
public sealed class UI3WinInZodiac : Component
{
    private const int StarSign = 1;
    private const double CheckTime = 5;
    private const int WidthOfNote = 4;

    [Slot] private UIActivate _Activate;

    /// <summary>Those of the sign that shines now.</summary>
    [Slot] private Image m_Shards;

    public void OnGUIShowInfo() => UILobby.Instance?.ShowGenericInfoWindow(
        KSGlobalString.THREE_WINS_TITLE,
        KSChestExtendsActivityDataCenter.InDate(StarSign) ? KSGlobalString.THREE_WINS_STAR_SIGN : KSGlobalString.THREE_WINS,
        (int)((UiNode)Node).Size.X * WidthOfNote, (UiNode)Node);

    protected override void OnStart()
    {
        Refresh();
        Call(CheckTime, Refresh, CheckTime);
    }

    private void Refresh()
    {
        var hasShards = KSChestExtendsActivityDataCenter.InDate(StarSign);
        _Activate.invert = !hasShards;
        _Activate.Execute();
        if (hasShards)
            m_Shards.Sprite = KSSpriteManager.GetSprite(KSZodiacActivityDataCenter.GetZodiacData().TimerTexture);
    }
}
