using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.System.Persistence.Model;
using Nimbral.Common.Scheduling.Model;

namespace Korvex.Vantor.Global.Challenge.Data;

/// <summary>The cached challenge schedule. Filled from the backend and never persisted.</summary>
public sealed class ChallengesTransientModel : ISimpleTransientModel
{
    /// <summary>In the backend's order.</summary>
    public IList<ChallengeData> ViewableChallenges { get; set; } = new List<ChallengeData>();

    public IDictionary<ScheduleEventId, UserSubmissionData> UserSubmissions { get; set; } = new Dictionary<ScheduleEventId, UserSubmissionData>();

    /// <summary>True when the latest request for <see cref="UserSubmissions"/> was answered.</summary>
    public bool AreUserSubmissionsCurrent { get; set; }

    public Dictionary<ScheduleEventId, List<TopSubmissionData>> TopSubmissionsData { get; } = [];

    /// <summary>The challenge being played, or selected to be played next.</summary>
    public ChallengeData CurrentChallenge { get; set; } = new();

    public bool HideDebugChallenges { get; set; }

    /// <summary>Null in release builds.</summary>
    public IReadOnlyList<ChallengeData>? DebugChallenges { get; set; }

    public void Initialize() => CurrentChallenge = new ChallengeData { ResourceRef = BalancingConstants.DefaultChallengeBalancingRef };
}
