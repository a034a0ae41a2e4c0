namespace Quorvex.Game;

/// <summary>A headline. A tap opens its page of the web, if it has one.</summary>
public sealed class UIHeadline : Component, IPointerClick
{
    [Slot] private string _LinkURL = "";

    public bool IsURL => _LinkURL.Length > 0 && Uri.IsWellFormedUriString(_LinkURL, UriKind.RelativeOrAbsolute);

    public void OnPointerClick(PointerEvent pointer) => OnGUIClick();

    public void OnGUIClick()
    {
        if (IsURL)
            Platform.OpenAddress(_LinkURL);
    }
}
