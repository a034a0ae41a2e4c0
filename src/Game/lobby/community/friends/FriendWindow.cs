namespace Quorvex.Game;

/// <summary>The page of friends; <see cref="UIFriendWindow"/> is its list.</summary>
[Window("FRIEND_WINDOW")]
public sealed class FriendWindow : UIAnimatedWindow;
