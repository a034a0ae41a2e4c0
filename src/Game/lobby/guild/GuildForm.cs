using AutoGen;

namespace Quorvex.Game;

/// <summary>What founder and leader decide alike: mark, rule, trophies and region.</summary>
public sealed class GuildForm : Component
{
    private const int Step = 500, MostTrophies = 4000;

    [Slot] private UIGuildMark _Mark;
    [Slot] private Label _TrophiesText, _AllowWayText, _LocationText;
    [Slot] private Button _PrevRule, _NextRule, _FewerTrophies, _MoreTrophies;

    public UIGuildMark Mark => _Mark;
    public int TrophyMin { get; private set; }
    public EGuildAllowWay AllowWay { get; private set; }
    public int LocationID { get; private set; }

    /// <summary>Who may come in.</summary>
    public static string TextOf(EGuildAllowWay rule) => QXLocalization.Get(rule switch
    {
        EGuildAllowWay.AutoAllow => KSGlobalString.GUILD_CREATE_AUTO_ALLOW,
        EGuildAllowWay.ManualAllow => KSGlobalString.GUILD_CREATE_MANUAL_ALLOW,
        _ => KSGlobalString.GUILD_CREATE_DENY_ALLOW,
    });

    public void Assign(string ground, string picture, EGuildAllowWay rule, int trophies, int region)
    {
        _Mark.Assign(ground, picture);
        SetRule(rule);
        SetTrophies(trophies);
        SetRegion(region, GuildLocation.Resolve(region) is { NameID: [var name, ..] } ? QXLocalization.Get(name.ID) : "");
    }

    public void OnGUIPrevTrophies() => SetTrophies(TrophyMin - Step);
    public void OnGUINextTrophies() => SetTrophies(TrophyMin + Step);
    public void OnGUIPrevAllowWays() => SetRule(EGuildAllowWay.AutoAllow);
    public void OnGUINextAllowWay() => SetRule(EGuildAllowWay.ManualAllow);

    public void OnGUIBrowseMark() => UILobby.Instance?.ShowGuildMarkWindow(window =>
    {
        window.Assign(_Mark.Back, _Mark.Front);
        window.OnValueChanged.Add(mark => _Mark.Assign(mark.back, mark.front));
    });

    public void OnGUIBrowseLocation() => UILobby.Instance?.ShowLocationWindow(window => window.OnValueChanged.Add(region => SetRegion(region.id, region.name)));

    private void SetTrophies(int trophies)
    {
        TrophyMin = Math.Clamp(trophies, 0, MostTrophies);
        _TrophiesText.Text = Text.Of($"{TrophyMin:N0}");
        (_FewerTrophies.Interactable, _MoreTrophies.Interactable) = (TrophyMin > 0, TrophyMin < MostTrophies);
    }

    /// <summary>A guild that takes nobody keeps that rule until the player chooses another.</summary>
    private void SetRule(EGuildAllowWay rule)
    {
        AllowWay = rule;
        (_PrevRule.Interactable, _NextRule.Interactable) = (rule != EGuildAllowWay.AutoAllow, rule != EGuildAllowWay.ManualAllow);
        _AllowWayText.Text = TextOf(rule);
    }

    private void SetRegion(int id, string name) => (LocationID, _LocationText.Text) = (id, name);
}
