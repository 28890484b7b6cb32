using Korvex.Vantor.Global.User.Data;

namespace Korvex.Vantor.Meta.PlayerRewards.RewardLists.Data;

/// <summary>One card of the level track.</summary>
/// <param name="NeededSubmissionValue">The total experience at which the level starts.</param>
public readonly record struct RewardEntryData(
    int Level, int NeededSubmissionValue, bool IsCurrentLevel, bool IsLocked, bool IsUnLocked, IReadOnlyList<RewardData> Rewards);
