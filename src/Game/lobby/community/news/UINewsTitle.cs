using AutoGen;

namespace Quorvex.Game;

/// <summary>A piece of news in the list. It leads to an article, to a page of the web, or nowhere.</summary>
public sealed class UINewsTitle : Component
{
    [Slot] private Label _5DaysAgo;
    [Slot] private Node _ObjURL, _ObjPrefab;
    [Slot] private string _LinkURL = "";

    /// <summary>The article's template, and the large picture above it.</summary>
    [Slot] private string _LinkPrefab = "", _BigImageAsset = "";

    public News ID { get; private set; } = null!;

    public string LinkPrefab => _LinkPrefab;

    public string BigImageAsset => _BigImageAsset;

    public bool IsValidURL => _LinkURL.Length > 0 && Uri.IsWellFormedUriString(_LinkURL, UriKind.RelativeOrAbsolute);

    public string Age => QXLocalization.Get(
        KSGlobalString.TIME_FORMAT_AGO, KSGameTools.TimeSpan2String(Lookups.UtcNow - RecordTexts.Date(ID, ID.StartDate)!.Value, single: true));

    /// <param name="open">Shows an article.</param>
    public void Assign(News record, Action<UINewsTitle> open)
    {
        ID = record;
        (_ObjURL.Active, _ObjPrefab.Active) = (IsValidURL, _LinkPrefab.Length > 0);
        _5DaysAgo.Text = Age;
        if (Node.Get<Button>() is not { } button)
            return;
        button.Enabled = IsValidURL || _LinkPrefab.Length > 0;
        button.Click.Add(() =>
        {
            if (IsValidURL) Platform.OpenAddress(_LinkURL);
            else open(this);
        });
    }
}
