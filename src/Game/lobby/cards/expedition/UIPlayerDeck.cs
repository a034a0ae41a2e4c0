namespace Quorvex.Game;

/// <summary>A player with his race and his deck, to look at.</summary>
public sealed class UIPlayerDeck : Component
{
    private const int SampleLevel = 8;

    private static readonly int[] Sample = [100210100, 100210200, 100210300, 100210400, 100210500, 100210600, 100220100, 100220200];

    [Slot] private GoodsPicture _RaceImage;
    [Slot] private Label _NameText, _GuildText, _TrophyText;
    [Slot] private Image _GuildIcon;
    [Slot] private GoodsPicture[] _CardImages;
    [Slot] private Label[] _CardLv;

    /// <summary>The card that stands for his race.</summary>
    public int RaceCard { set => _RaceImage.Show(new CoreID(AutoGen.Card.Category, value)); }
    public string Name { get => _NameText.Text; set => _NameText.Text = QXLocalization.FixDynamic(value); }
    public string Guild { get => _GuildText.Text; set => _GuildText.Text = QXLocalization.FixDynamic(value); }
    public int Trophy { set => _TrophyText.Text = Text.Of($"{value:N0}"); }
    public Sprite? GuildIcon { get => _GuildIcon.Sprite; set => _GuildIcon.Sprite = value; }

    public void SetCard(int index, int card, int level)
    {
        if (index >= _CardImages.Length)
        {
            Log.Error("[UIReviewPlayer] out of image index");
            return;
        }
        _CardImages[index].Show(new CoreID(AutoGen.Card.Category, card));
        _CardLv[index].Text = $"{level}";
    }

    /// <summary>A deck to try the place with.</summary>
    public void Assign()
    {
        for (var i = 0; i < Sample.Length; i++)
            SetCard(i, Sample[i], SampleLevel);
        Name = QXClient.Account?.PlayerName ?? "";
    }
}
