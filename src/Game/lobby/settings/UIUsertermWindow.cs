namespace Quorvex.Game;

/// <summary>The terms of use. All that is in it stands in its template.</summary>
[Window("USERTERM_WINDOW")]
public sealed class UIUsertermWindow : UIAnimatedWindow;
