namespace Quorvex.Game;

/// <summary>Shows a notice and waits until it is closed.</summary>
public sealed class GuideExecutionNotice : GuideExecution
{
    private const string UsualWindow = "GUIDE_NOTICE_WINDOW";

    public UIGuideNoticeContent? ContentAsset;
    public string WindowAsset = "";
    public bool EnableNotShownToday;

    public override IEnumerator OnStart()
    {
        var load = UIWindowManager.LoadWindowAsync<UIGuideNoticeWindow>(WindowAsset.Length > 0 ? WindowAsset : UsualWindow);
        yield return load;
        if (load.target is not { } window || ContentAsset is null)
            yield break;
        // A gift may have come meanwhile.
        while (UILobby.Instance is { Leisure.IsThere: false })
            yield return null;
        window.Show(ContentAsset, EnableNotShownToday);
        UIGuideMachine.Introduce();
        while (window.Live() is { isDisplayed: true })
            yield return null;
    }
}
