using AutoGen;

namespace Quorvex.Game;

/// <summary>Shards that were bought join those that the player has.</summary>
[Window("ZODIAC_SCRAP_WINDOW")]
public sealed class UIZodiacScrapWindow : UIGenericWindow
{
    [Slot] private GoodsPicture _ICON;
    [Slot] private Label _Name, _Rare, _Num;
    [Slot] private Image _ExpImg;
    [Slot] private UINumberTween _NumberTween;
    [Slot] private Sound _AudioClip;

    private int goal = 1;

    /// <summary>Without shards the window closes.</summary>
    public void Assign(ItemEntity? entity)
    {
        if (entity is null)
        {
            Close();
            return;
        }
        KSAudioManager.Instance?.PlaySound(_AudioClip);
        PlayScrapAnimation(entity);
    }

    protected override void OnCreate() => _NumberTween.onValueChanged.Add(count => _ExpImg.Fill = count / goal);

    private void PlayScrapAnimation(ItemEntity entity)
    {
        if (Item.Resolve(entity.Template) is not { } item)
            return;
        goal = Math.Max(1, item.SynthesisCount);
        _ICON.Show(item.ID);
        _Name.Text = QXAssets.GetMaterial(item.SerialNumber).name;
        _Rare.Text = QXLocalization.Get(KSGlobalString.CARD_CONSTELLATION_SCRAP);
        var isKnown = KSNewType.Instance?.HasItem(entity.ID) == true;
        var before = isKnown ? KSNewType.Instance!.GetCount(entity.ID) : 0;
        _Num.Text = isKnown ? $"x{entity.Count - before}" : QXLocalization.Get(KSGlobalString.GOT_NEW_SCRAP);
        _ExpImg.Fill = (float)before / goal;
        UINumberTween.Begin1(_NumberTween, before, entity.Count, Text.Of($"{{0:N0}}/{goal:N0}"), null)?.Play();
    }
}
