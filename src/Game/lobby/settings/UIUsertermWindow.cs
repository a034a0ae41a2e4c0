namespace Quorvex.Game;

/// <summary>The terms of use. All that is in it stands in its template.</summary>
public sealed class UIUsertermWindow : UIAnimatedWindow;
