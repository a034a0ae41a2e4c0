namespace Quorvex;

public enum EChestUnlockMode { StartCountdown, PayToOpen, NormalOpen, DailyFreeOpen, DailyCrownOpen, SubscriptionSpeedUp }

public enum EChestSpeedUpMode { Normal, WATCHING_AD }

public enum ESeasonRewardType { Fixed, Choose }

public enum EFortuneWheelType { Single, Multiple }

/// <summary>After which kind of match a video was watched for more.</summary>
public enum ESaveForAdsType { ESFAT_NONE, ESFAT_WIN, ESFAT_LOSE }
