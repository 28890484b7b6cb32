namespace Korvex.Vantor.Utilities.TimeUtils;

/// <summary>Game time in seconds.</summary>
public interface ITimeProvider
{
    /// <summary>Since the game started.</summary>
    float Time { get; }

    /// <summary>The duration of the last frame.</summary>
    float DeltaTime { get; }

    float TimeSinceLevelLoad { get; }
}
