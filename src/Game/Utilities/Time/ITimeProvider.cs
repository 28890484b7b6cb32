namespace Korvex.Vantor.Utilities.TimeUtils;

/// <summary>A clock in seconds that tests can replace; see <see cref="TimeUtils"/>.</summary>
public interface ITimeProvider
{
    /// <summary>Since the game started.</summary>
    float Time { get; }

    /// <summary>The duration of the last frame.</summary>
    float DeltaTime { get; }

    float TimeSinceLevelLoad { get; }
}
