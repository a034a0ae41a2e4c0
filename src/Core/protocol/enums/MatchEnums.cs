namespace Quorvex;

/// <summary>Whose records a list shows.</summary>
public enum GameRecordListType { User = 0, Global = -1, Brilliant = -2, Specified = -3 }

/// <summary>What spectators do: cheer for the side they watch from, or for the other one.</summary>
public enum AudienceAction { HomeCheer, RoadCheer }

public enum BattleProperty { WatchCount }
