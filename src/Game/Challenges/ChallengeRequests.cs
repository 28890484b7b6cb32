using Korvex.Vantor.Global.Challenge.Services;

namespace Korvex.Vantor.Meta.Challenges;

/// <summary>Fetches the schedule and the player's submissions for one visit of the main menu, and tracks the outcome.</summary>
public sealed class ChallengeRequests(IChallengesService challenges, Action<Exception> onFailure) : IService
{
    private const double MaxClockChangeSeconds = 60;

    private int _pendingCount;
    private DateTime _clockOrigin;

    /// <summary>Raised when <see cref="IsLoading"/> changes.</summary>
    public event Action? Changed;

    public bool IsLoading => _pendingCount > 0;

    /// <summary>True when a request of the latest attempt failed.</summary>
    public bool HasFailed { get; private set; }

    /// <summary>True when the clock was changed, or the computer slept, after the latest attempt began: it asked for another day's runs.</summary>
    public bool IsOutdated => Math.Abs((ClockOrigin - _clockOrigin).TotalSeconds) > MaxClockChangeSeconds;

    /// <summary>The wall-clock time at which the game would have started without such a jump.</summary>
    private static DateTime ClockOrigin => Time.UtcNow.AddSeconds(-Time.ExactRealSeconds);

    /// <summary>Does nothing while an attempt is running.</summary>
    public void Start()
    {
        if (IsLoading) return;
        _pendingCount = 2;
        HasFailed = false;
        _clockOrigin = ClockOrigin;
        Changed?.Invoke();
        TaskRunner.Start(challenges.RequestViewableChallenges(), OnRequestEnded, OnRequestFailed);
        TaskRunner.Start(challenges.RequestUserSubmissions(), OnRequestEnded, OnRequestFailed);
    }

    public void Dispose() => Changed = null;

    private void OnRequestFailed(Exception exception)
    {
        HasFailed = true;
        onFailure(exception);
        OnRequestEnded();
    }

    private void OnRequestEnded()
    {
        if (--_pendingCount == 0) Changed?.Invoke();
    }
}
