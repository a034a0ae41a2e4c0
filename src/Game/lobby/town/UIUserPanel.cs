namespace Quorvex.Game;

/// <summary>The top bar: what the player has. Gains count up, also those of the battle that he comes from.</summary>
public sealed class UIUserPanel : Component
{
    [Slot] private Label m_LevelText, m_TrophyText, m_StarSandText, m_StarStoneText, m_ExpText;
    [Slot(Optional = true)] private Label? m_NameText, m_GuildText;
    [Slot(Optional = true)] private UIGuildMark? m_GuildMark;
    [Slot] private Image m_ExpRatioFilledImage;
    [Slot(Optional = true)] private Sound? _SandAudio, _StoneAudio, _ExpAudio;

    /// <summary>Fly out where something has come in.</summary>
    [Slot] private Node _SandPS, _StonePS, _ExpPS;

    private Counter trophies = null!, gold = null!, diamonds = null!;
    private bool isCovered, isWaiting;

    /// <summary>Gold, or diamonds, have begun to change.</summary>
    public Signal OnEVTCoinChanged { get; } = new();
    public Signal OnEVTStoneChanged { get; } = new();

    /// <summary>A page with a head of its own is shown.</summary>
    public bool IsCovered
    {
        set
        {
            isCovered = value;
            var group = Node.Get<Group>() ?? Node.Add<Group>();
            (group.Alpha, group.Blocks) = value ? (0, false) : (1, true);
        }
    }

    /// <summary>Shows what the account says now. Only gains wait until the player can see them.</summary>
    /// <param name="initial">After a log-in: gains since the last visit count up.</param>
    public void ResetContent(bool initial)
    {
        if (QXClient.Account is not { } account)
            return;
        ShowPlayer(account);
        if (initial)
        {
            if (!KSDataCache.TryPopCache<LastState>(KSGlobalDefine.PLAYERPREFS_LASTUSERPANELSTATE, out var last))
                last = new(account.Trophy, account.Gold, account.Diamond);
            trophies.Set(last.Trophy);
            gold.Set(last.StarSands);
            diamonds.Set(last.StarGems);
        }
        var gains = initial || IsSeen;
        var delay = initial ? 1 : 0.5;
        trophies.Show(account.Trophy, gains, delay);
        if (gold.Show(account.Gold, gains, delay) && !initial)
            OnEVTCoinChanged.Raise();
        if (diamonds.Show(account.Diamond, gains, delay) && !initial)
            OnEVTStoneChanged.Raise();
        isWaiting = !gains;
    }

    /// <summary>Celebrates experience that another screen has shown to come.</summary>
    public void PlayExpPS()
    {
        _ExpPS.Active = false;
        _ExpPS.Active = true;
        KSAudioManager.Instance?.PlaySound(_ExpAudio);
    }

    protected override void OnCreate()
    {
        (trophies, gold, diamonds) =
            (new(this, m_TrophyText, null, null), new(this, m_StarSandText, _SandPS, _SandAudio), new(this, m_StarStoneText, _StonePS, _StoneAudio));
        this.Follow(() => ResetContent(initial: false));
    }

    protected override void OnFrame()
    {
        if (isWaiting && IsSeen)
            ResetContent(initial: false);
    }

    protected override void OnDestroyed()
    {
        if (QXClient.Account is { } account)
            KSDataCache.WriteCache(KSGlobalDefine.PLAYERPREFS_LASTUSERPANELSTATE, new LastState(account.Trophy, account.Gold, account.Diamond));
    }

    /// <summary>No window lies over the bar, and no chest is about to.</summary>
    private bool IsSeen => !isCovered && UIWindowManager.Count == 0 && UILobby.Instance is not { IsRevealing: true };

    private void ShowPlayer(AutoGen.Account account)
    {
        m_LevelText.Text = $"{account.Level}";
        m_NameText?.Text = QXLocalization.FixDynamic(account.PlayerName);
        var next = AutoGen.CardEvolution.Resolve(KSGameConfigDataCenter.GConfig.MinEvolutionID + account.Level - 1);
        m_ExpText.Text = next is null ? QXLocalization.Get(KSGlobalString.CARD_LEVEL_MAX) : $"{KSGameTools.Short(account.Exp)}/{KSGameTools.Short(next.Number)}";
        m_ExpRatioFilledImage.Fill = next is null ? 1 : (float)account.Exp / next.Number;
        var guild = account.BelongGuild is [var own, ..] ? AutoGen.Guild.Resolve(own.ID) : null;
        m_GuildText?.Text = string.IsNullOrEmpty(guild?.Name) ? QXLocalization.Get(KSGlobalString.PLAYER_NO_GUILD) : QXLocalization.FixDynamic(guild.Name);
        m_GuildMark?.Assign(guild?.IconBackground, guild?.Icon);
    }

    /// <summary>What was shown last, for the next visit.</summary>
    private readonly record struct LastState(int Trophy, int StarSands, int StarGems);

    /// <summary>One number of the bar, on its way to the account's.</summary>
    private sealed class Counter(Component owner, Label label, Node? burst, Sound? gain)
    {
        private const float SmoothTime = 0.25f, Swell = 1.5f, Arrived = 0.99f;

        private TaskHandle? count;
        private int shown, target;

        public void Set(int value)
        {
            count?.Stop();
            Write(target = value);
            label.Node.LocalScale = System.Numerics.Vector3.One;
        }

        /// <param name="value">The account's number.</param>
        /// <param name="gains">Whether it may rise now.</param>
        /// <param name="delay">Seconds until it begins to rise.</param>
        /// <returns>Whether the number changes, or begins to.</returns>
        public bool Show(int value, bool gains, double delay)
        {
            if (value == target || (value > target && !gains))
                return false;
            if (value < target)
            {
                Set(value);
                return true;
            }
            count?.Stop();
            count = owner.StartTask(CountUp(shown, target = value, delay));
            return true;
        }

        private IEnumerator CountUp(int from, int to, double delay)
        {
            yield return new Seconds(delay);
            if (burst is not null && label.Node.Get<ParticleSystemEmitHelper>() is { } helper)
                helper.Emit(burst, to - from);
            KSAudioManager.Instance?.PlaySound(gain);
            for (float part = 0, speed = 0; part < Arrived;)
            {
                part = Motion.SmoothDamp(part, 1, ref speed, SmoothTime, Clock.Delta);
                Write((int)MathF.Round(from + (to - from) * part));
                var scale = float.Lerp(Swell, 1, part);
                label.Node.LocalScale = new(scale);
                yield return null;
            }
            Set(to);
        }

        private void Write(int value)
        {
            shown = value;
            label.Text = Text.Of($"{value:N0}");
        }
    }
}
