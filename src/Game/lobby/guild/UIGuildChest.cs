using System.Text.Json;
using AutoGen;

namespace Quorvex.Game;

/// <summary>The chest that the guild fills, above its chat: soon, open, or waiting to be unpacked.</summary>
public sealed class UIGuildChest : Component
{
    private const double FillTime = 0.1, PauseTime = 0.2, GainTime = 0.5, LastWordsTime = 2;

    [Slot] private Node _ComingSoon, _Start, _End, _GuildChestRoot;
    [Slot] private UiNode _ChestDummy;
    [Slot] private UICountdown _StartUpTimer, _EndUpTimer;
    [Slot] private Label _CrownAdd, _CrownNum;
    [Slot] private Image _CrownAmount;
    [Slot] private Label[] _ChestStep = [];

    private (ChestPhase Phase, DateTime End) shown;
    private DelayedCall? lastWords;
    private TaskHandle? counting;
    private PrefsChatSave? _ChatSave;

    public enum ChestPhase { None, Reward, Coming, Running }

    /// <summary>How the chest was last seen, so that only what has changed since is animated.</summary>
    private PrefsChatSave ChatSave
    {
        get => _ChatSave ??= ReadSave();
        set
        {
            _ChatSave = value;
            Prefs.Set(KSGlobalDefine.PLAYERPREFS_GUILD_CHAT_SAVE, JsonSerializer.Serialize(value));
        }
    }

    private static Guild? Own => UIGuild.Guild;

    /// <summary>What is to be seen now, and until when.</summary>
    /// <param name="coming">How long before its start a run is announced.</param>
    public static (ChestPhase Phase, DateTime End) PhaseOf(Guild guild, int account, DateTime now, TimeSpan coming)
    {
        if (KSGuildChestDataCenter.HasReward(guild, account))
            return (ChestPhase.Reward, DateTime.MaxValue);
        var due = KSChestConfigDataCenter.ConvertTimestamp(guild.ChestDueDate);
        if (now < due && !guild.ChestFinished)
            return (ChestPhase.Running, due);
        var next = KSGuildChestDataCenter.GetNextActivityStartDate();
        var announced = KSGuildChestDataCenter.Add(next, -coming);
        return now >= next ? (ChestPhase.None, DateTime.MaxValue) : now < announced ? (ChestPhase.None, announced) : (ChestPhase.Coming, next);
    }

    /// <summary>The levels of a schedule, the first one first.</summary>
    public static void ParseConfig(GuildChest? config, Dictionary<int, GuildChest> rewardGuildChest)
    {
        rewardGuildChest.Clear();
        foreach (var id in config?.ReferenceID ?? [])
            if (GuildChest.Resolve(id.ID) is { } reward)
                rewardGuildChest[id.ID] = reward;
    }

    /// <summary>All crowns of a run so far.</summary>
    public static int TotalCrowns(int level, int count, Dictionary<int, GuildChest> rewardGuildChest) =>
        level < 0 || level >= rewardGuildChest.Count ? 0 : rewardGuildChest.Values.Take(level).Sum(static step => step.Max) + count;

    /// <summary>How many levels are full, of how many.</summary>
    public static string StepOf(int level, int count, Dictionary<int, GuildChest> rewardGuildChest)
    {
        var all = rewardGuildChest.Count;
        var isFull = level + 1 == all && count == rewardGuildChest.Values.ElementAt(level).Max;
        return $"{(isFull ? all : level)}/{all}";
    }

    /// <summary>Shows what the guild has now. Nothing is celebrated while the player looks elsewhere.</summary>
    public void Assign()
    {
        if (Own is not { } guild)
        {
            (_GuildChestRoot.Active, shown) = (false, default);
            return;
        }
        // A player who looks on while a time ends reads what comes of it.
        if (!UIGuild.IsShow || lastWords is { IsPending: true })
            return;
        var phase = PhaseOf(guild, QXClient.Account!.ID.ID, Lookups.UtcNow, TimeSpan.FromSeconds(KSGameConfigDataCenter.GConfig.GuildChestReciprocal));
        if (phase != shown)
            Switch(phase.Phase, guild);
        shown = phase;
        _StartUpTimer.Stop();
        _EndUpTimer.Stop();
        if (phase.End < DateTime.MaxValue)
            (phase.Phase == ChestPhase.Running ? _EndUpTimer : _StartUpTimer).Run(phase.End, End);
        if (phase.Phase == ChestPhase.Running && counting is not { IsRunning: true })
            counting = StartTask(CoAddCrown(guild));
    }

    public void OnGUIChestReceive()
    {
        if (KSGuildChestDataCenter.HasReward())
            UILobby.Instance?.GuildChestReceive();
    }

    /// <summary>Shows what the last full level brings.</summary>
    public void OnGUIPopChestInfo()
    {
        if (!_Start.Active || Own is not { } guild)
            return;
        if (guild.ChestLevel < 1)
            UIMessage.Hint(KSGlobalString.GUILD_CHEST_HINT);
        else
            UILobby.Instance?.PopupArenaChestInfo(_ChestDummy,
                KSGuildChestDataCenter.GetRewardChest(LevelsOf(guild).Values.ElementAtOrDefault(guild.ChestLevel - 1), QXClient.Account!.Trophy));
    }

    protected override void OnCreate()
    {
        _GuildChestRoot.Active = false;
        this.Follow(Assign);
    }

    private static PrefsChatSave ReadSave()
    {
        try
        {
            return JsonSerializer.Deserialize<PrefsChatSave>(Prefs.Get(KSGlobalDefine.PLAYERPREFS_GUILD_CHAT_SAVE)) ?? new();
        }
        catch (JsonException)
        {
            return new();
        }
    }

    private void End()
    {
        if (shown.Phase == ChestPhase.Coming)
            _StartUpTimer.Node.Get<Label>()!.Text = QXLocalization.Get(KSGlobalString.GUILD_TIME_FORMAT_1);
        else if (shown.Phase == ChestPhase.Running)
            _EndUpTimer.Node.Get<Label>()!.Text = QXLocalization.Get(KSGlobalString.GUILD_TIME_FORMAT_2);
        lastWords = Call(LastWordsTime, Assign);
    }

    private void Switch(ChestPhase phase, Guild guild)
    {
        _GuildChestRoot.Active = phase != ChestPhase.None;
        (_ComingSoon.Active, _Start.Active, _End.Active) = (phase == ChestPhase.Coming, phase == ChestPhase.Running, phase == ChestPhase.Reward);
        if (phase is ChestPhase.None or ChestPhase.Coming)
            ChatSave = new();
        _CrownAdd.Node.Active = false;
        RefreshChestStep(guild, LevelsOf(guild));
    }

    private static Dictionary<int, GuildChest> LevelsOf(Guild guild)
    {
        var levels = new Dictionary<int, GuildChest>();
        ParseConfig(guild.ChestConfig is [var config, ..] ? GuildChest.Resolve(config.ID) : null, levels);
        return levels;
    }

    private void RefreshChestStep(Guild guild, Dictionary<int, GuildChest> levels)
    {
        foreach (var label in _ChestStep)
            label.Text = levels.Count == 0 ? "" : StepOf(Math.Min(guild.ChestLevel, levels.Count - 1), guild.ChestCount, levels);
    }

    /// <summary>Shows what has come since the player last looked; full levels first.</summary>
    private IEnumerator CoAddCrown(Guild guild)
    {
        var (levels, save) = (LevelsOf(guild), ChatSave);
        if (levels.Values.ElementAtOrDefault(guild.ChestLevel) is not { } level)
            yield break;
        var gain = TotalCrowns(guild.ChestLevel, guild.ChestCount, levels) - TotalCrowns(save.PrevChestLevel, save.PrevChestCount, levels);
        var (from, amount) = (save.PrevChestAmount, (float)guild.ChestCount / level.Max);
        if (save.PrevChestLevel < guild.ChestLevel)
        {
            yield return QXAnimator.TweenNumber(from, 1, FillTime, share => _CrownAmount.Fill = share);
            from = 0;
        }
        if (gain > 0)
        {
            yield return QXAnimator.TweenNumber(from, amount, FillTime, share => _CrownAmount.Fill = share);
            yield return new Seconds(PauseTime);
            (_CrownAdd.Text, _CrownAdd.Node.Active) = ($"+{gain}", true);
            yield return new Seconds(GainTime);
            _CrownAdd.Node.Active = false;
        }
        // More may have come meanwhile.
        level = levels.Values.ElementAtOrDefault(guild.ChestLevel) ?? level;
        _CrownAmount.Fill = (float)guild.ChestCount / level.Max;
        _CrownNum.Text = $"{guild.ChestCount}/{level.Max}";
        var seen = new PrefsChatSave(guild.ChestLevel, guild.ChestCount, _CrownAmount.Fill);
        if (seen != save)
            ChatSave = seen;
        RefreshChestStep(guild, levels);
    }

    private sealed record PrefsChatSave(int PrevChestLevel = 0, int PrevChestCount = 0, float PrevChestAmount = 0);
}
