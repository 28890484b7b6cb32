using Korvex.Engine;

namespace Korvex.Quendel.Core;

/// <summary>Lets asynchronous code await seconds of game time: <c>await 0.5f</c>.</summary>
public static class DurationAwaiter
{
    /// <summary>Resumes in the first frame after the duration has elapsed, so 0 waits one frame.</summary>
    public static PredicateAwaiter GetAwaiter(this float duration)
    {
        var startTime = Time.ExactSeconds;
        return new PredicateAwaiter(() => Time.ExactSeconds - startTime > duration);
    }
}
