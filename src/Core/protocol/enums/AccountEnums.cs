namespace Quorvex;

public enum PlatformType { NONE = -1, ANDROID, IOS, EDITOR, OTHER }

public enum SocialIDType { None, GooglePlayService, GameCenter, MaxSocialIDType }

public enum EInGameMsgType { System, Message, Donate, AllowJoin, GuildMatch }
