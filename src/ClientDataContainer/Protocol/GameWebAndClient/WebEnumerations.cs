namespace Protocol.GameWebAndClient;

// These travel as numbers. None of them may change, and a number that is missing here must survive being read.

public enum DeviceType { PcType, AndroidType, IosType, Max }

public enum AccountAdminLevel { Normal, Superuser, GameMaster, Administrator }

public enum VersionCheckResult { Ok, NeedToUpdate, RecommendToUpdate, Max }

public enum ServerStatus { Available = 0, Closed = -1 }

public enum StoreType { GooglePlayStore, AppleAppStore, OneStore, Max }

public enum RewardReason { BattleReward, ReceivedByPost, Craft, Achievement, Quest, Max }

public enum UnpackReason { BattleReward, ReceivedByPost, Max }

public enum RewardEventType { Killed, Captured, PartBroken, Cleared, Max }

public enum IncreaseEventRewardResponseCode { InvalidRequest, Success }

public enum SeasonContents { Arena = 1, Labyrinth = 2 }

/// <summary>Where a unit of a battle looks.</summary>
public enum Direction { Left, Right, Max }
