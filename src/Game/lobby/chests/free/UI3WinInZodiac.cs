namespace Quorvex.Game;

/// <summary>Promises a chest for three wins in a row. While a star sign shines, shards are in it.</summary>
public sealed class UI3WinInZodiac : Component
{
    private const int StarSign = 1;
    private const int Title = 1500800048, Words = 1500800043, WordsOfStarSign = 1500800049;
    private const double CheckTime = 5;
    private const int WidthOfNote = 4;

    [Slot] private UIActivate _Activate;

    public void OnGUIShowInfo() => UILobby.Instance?.ShowGenericInfoWindow(
        Title, KSChestExtendsActivityDataCenter.InDate(StarSign) ? WordsOfStarSign : Words, (int)((UiNode)Node).Size.X * WidthOfNote, (UiNode)Node);

    protected override void OnStart()
    {
        Refresh();
        Call(CheckTime, Refresh, CheckTime);
    }

    private void Refresh()
    {
        _Activate.invert = !KSChestExtendsActivityDataCenter.InDate(StarSign);
        _Activate.Execute();
    }
}
