namespace Nimbral.Common.Promotions;

/// <summary>What a promotion moves. Not used by the game.</summary>
public enum PromotionScope
{
    BalancingVersionMapping = 0,
    SchedulingTemplate = 1,
    SchedulingEvent = 2,
}

/// <summary>The status of a promotion. Not used by the game.</summary>
public enum PromotionStatus
{
    Requested = 1,
    Approved = 2,
    Promoted = 3,
    Rejected = 4,
}
