using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Tells by banner, music and countdown how far the match has come.</summary>
internal sealed class BattlePhases(QXBattle battle, Sound[] countDownSounds) : IBattleView
{
    private const int CountDownFrom = 10;
    private const string LastMinute = "60";

    private TaskHandle? m_CoCountDown;

    public void PhaseChanged()
    {
        var (stage, banners) = (battle.Scene.bscom, battle.Hud.Message);
        switch (battle.Sim.State)
        {
            case State.DOUBLE:
                var text = QXLocalization.Get(KSGlobalString.BATTLE_DOUBLE_RESOURCE);
                banners.ShowMessage(QXBattleMessage.Animations.Timer, LastMinute, QXLocalization.Get(KSGlobalString.BATTLE_REMAIN_TIME));
                banners.ShowMessage(QXBattleMessage.Animations.DoubleCrystal, text, text);
                ResetCountDown();
                KSAudioManager.Instance?.PlayBGM(stage?.m_BattleFinal60BGM);
                break;
            case State.EXTRA:
                banners.ShowMessage(
                    QXBattleMessage.Animations.ExtraTimer, QXLocalization.Get(KSGlobalString.BATTLE_EXTRA_GAME), QXLocalization.Get(KSGlobalString.BATTLE_EXTRA_GAME_INFO));
                banners.ShowMessage(QXBattleMessage.Animations.Timer, LastMinute, QXLocalization.Get(KSGlobalString.BATTLE_EXTRA_TIME));
                ResetCountDown();
                battle.Hud.OnExtraGame();
                KSAudioManager.Instance?.PlayBGM(stage?.m_BattleExtraBGM);
                break;
        }
    }

    /// <summary>The match was joined under way: no banner, but the right music, and the countdown.</summary>
    public void Rebuild(BattleSim s)
    {
        if (s.State is not (State.DOUBLE or State.EXTRA)) return;
        ResetCountDown();
        if (s.State == State.EXTRA) battle.Hud.OnExtraGame();
        var stage = battle.Scene.bscom;
        KSAudioManager.Instance?.PlayBGM(s.State == State.DOUBLE ? stage?.m_BattleFinal60BGM : stage?.m_BattleExtraBGM);
    }

    private void ResetCountDown()
    {
        m_CoCountDown?.Stop();
        m_CoCountDown = battle.StartTask(DoCountDown());
    }

    private IEnumerator DoCountDown()
    {
        // A player who joins in the last seconds hears only those that are left.
        for (var index = Math.Min(CountDownFrom, (int)MathF.Ceiling(battle.Sim.LeftTime.ToFloat())); index > 0;)
        {
            if (battle.Sim.LeftTime <= index && battle.Sim.State != State.FINISH) ShowCountDown(index--);
            yield return null;
        }
    }

    private void ShowCountDown(int n)
    {
        KSAudioManager.Instance?.PlaySound(countDownSounds.ElementAtOrDefault(n - 1));
        battle.Hud.Message.ShowMessageImmediate(n switch
        {
            1 => QXBattleMessage.Animations.CountDownL4,
            2 => QXBattleMessage.Animations.CountDownL3,
            3 => QXBattleMessage.Animations.CountDownL2,
            _ => QXBattleMessage.Animations.CountDownL1,
        }, $"{n}");
    }
}
