namespace Quorvex.Game;

/// <summary>Explains how long a subscription lasts.</summary>
[Window("RENEWALDESC_WINDOW")]
public sealed class UIRenewalDescWindow : UIAnimatedWindow;
