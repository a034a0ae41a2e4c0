using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>
/// Sends emotes and shows those of all players. They travel as actions of the battle, so replays have them too.
/// </summary>
public sealed class QXEmojiSystem : Component, IPointerDown, IBattleView
{
    private const string Folder = "emoji/";

    /// <summary>Faces, those of subscribers, and texts, in the order of their places.</summary>
    [Slot] private QXEmoji[] m_EmojiList = [];
    [Slot(Optional = true)] private QXEmoji[] m_EmojiSubList = [];
    [Slot] private QXEmoji[] m_EmojiTextList = [];
    [Slot(Optional = true)] private Node? m_EmojiSubGroup;

    /// <summary>By place on the screen.</summary>
    [Slot] private QXEmojiDialog[] m_EmojiDialogs = [];
    [Slot] private Button m_Button;
    [Slot] private Animator m_Animator;

    /// <summary>Catches the taps beside the open picker.</summary>
    [Slot] private TouchArea m_Outside;
    [Slot] private Button m_OpponentDialogSwitchButton;
    [Slot] private Image m_OpponentDialogSwitchImage;
    [Slot] private Label m_OpponentDialogSwitchText;
    [Slot] private Sprite m_OpponentDialogSwitchOffOverrideSprite;

    /// <summary>What the switch says while the other side is silent, and while it is heard.</summary>
    [Slot] private int[] m_OpponentDialogSwitchStrings = [];
    [Slot] private QXEmojiCollection m_TextCollections;

    private QXEmojiCollection?[] m_EmojiAssets = [], m_EmojiSubAssets = [];

    public bool interactible { set => m_Button.Node.Active = value; }

    public bool isOptionShown
    {
        get;
        set
        {
            field = value;
            m_Animator.Set("Show", value);
            m_Outside.Raycast = value;
        }
    }

    /// <summary>Off hides the emotes of the other side, not those of the partner.</summary>
    public bool allowOpponentDialog
    {
        get;
        set
        {
            field = value;
            m_OpponentDialogSwitchImage.Override = value ? null : m_OpponentDialogSwitchOffOverrideSprite;
            m_OpponentDialogSwitchText.Text = QXLocalization.Get(m_OpponentDialogSwitchStrings[value ? 1 : 0]);
        }
    }

    /// <summary>Loads the sets of all players and fills the picker with the viewer's own.</summary>
    public void Initialize()
    {
        var data = QXBattleData.Instance;
        for (var seat = 0; seat < data.PlayerCount; seat++)
        {
            var player = data.Players[seat];
            var place = QXBattleHUD.ConvertPlayerIDToArrayIndex(player.PlayerID);
            if (place >= m_EmojiDialogs.Length)
                continue;
            m_EmojiDialogs[place].Node.Active = true;
            var set = player.Race switch
            {
                KSGlobalEnum.RACE_TYPE.HUMAN => "FaceHumanHero",
                KSGlobalEnum.RACE_TYPE.DEVIL => "FaceDevilHero",
                _ => "FaceFusionHero",
            };
            m_EmojiAssets[place] = ResourceBundle.Load<QXEmojiCollection>(Folder + set);
            if (player.Subscribed)
                m_EmojiSubAssets[place] = ResourceBundle.Load<QXEmojiCollection>(Folder + set + "_Sub");
        }
        Fill(m_EmojiList, m_EmojiAssets[0]);
        Fill(m_EmojiTextList, m_TextCollections);
        Fill(m_EmojiSubList, m_EmojiSubAssets[0]);
        m_EmojiSubGroup?.Active = m_EmojiSubAssets[0] is not null;
    }

    public void ShowDialog(int caster, QXBattlePlayerID playerID)
    {
        if (!allowOpponentDialog && playerID.Side != QXBattleData.Instance.MainSide)
            return;
        var place = QXBattleHUD.ConvertPlayerIDToArrayIndex(playerID);
        if (GetEmojiAsset(place, caster) is { } emoji)
            m_EmojiDialogs[place].Show(emoji);
    }

    void IBattleView.Emote(int seat, int id) => ShowDialog(id, new(seat));

    /// <summary>A touch beside the buttons closes the picker, and only that.</summary>
    public void OnPointerDown(PointerEvent pointer) => isOptionShown = false;

    protected override void OnCreate()
    {
        m_EmojiAssets = new QXEmojiCollection?[m_EmojiDialogs.Length];
        m_EmojiSubAssets = new QXEmojiCollection?[m_EmojiDialogs.Length];
    }

    protected override void OnStart()
    {
        isOptionShown = false;
        allowOpponentDialog = true;
        Offer(m_EmojiList, KSEmoteAction.EmoteClass.Emoji);
        Offer(m_EmojiTextList, KSEmoteAction.EmoteClass.Text);
        Offer(m_EmojiSubList, KSEmoteAction.EmoteClass.SubscribedEmoji);
        m_Button.Click.Add(() => isOptionShown = !isOptionShown);
        m_OpponentDialogSwitchButton.Click.Add(() =>
        {
            allowOpponentDialog = !allowOpponentDialog;
            isOptionShown = false;
        });
    }

    private static void Fill(QXEmoji[] buttons, QXEmojiCollection? emotes)
    {
        for (var i = 0; i < buttons.Length; i++)
            if (emotes?[i] is { } emoji)
                buttons[i].Assign(emoji);
    }

    private void Offer(QXEmoji[] buttons, KSEmoteAction.EmoteClass kind)
    {
        for (var i = 0; i < buttons.Length; i++)
        {
            var id = i | (int)kind;
            buttons[i].Button?.Click.Add(() =>
            {
                if (QXBattle.Instance is { Sim.State: not State.WAIT_START } battle)
                    battle.Control.Emote(id);
                isOptionShown = false;
            });
        }
    }

    /// <summary>The emote of a number, whose upper bits tell the set; none where the player lacks it.</summary>
    private QXEmojiAsset? GetEmojiAsset(int place, int caster)
    {
        if (place >= m_EmojiDialogs.Length)
            return null;
        var set = (KSEmoteAction.EmoteClass)(caster & 0xff00) switch
        {
            KSEmoteAction.EmoteClass.Emoji => m_EmojiAssets[place],
            KSEmoteAction.EmoteClass.Text => m_TextCollections,
            KSEmoteAction.EmoteClass.SubscribedEmoji => m_EmojiSubAssets[place],
            _ => null,
        };
        return set?[caster & 0xff];
    }
}
