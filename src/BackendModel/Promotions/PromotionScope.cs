namespace Nimbral.Common.Promotions;

/// <summary>What a promotion moves.</summary>
public enum PromotionScope
{
    BalancingVersionMapping = 0,
    SchedulingTemplate = 1,
    SchedulingEvent = 2,
}

/// <summary>Where a promotion stands.</summary>
public enum PromotionStatus
{
    Requested = 1,
    Approved = 2,
    Promoted = 3,
    Rejected = 4,
}
