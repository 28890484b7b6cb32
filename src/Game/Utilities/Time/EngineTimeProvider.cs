/*
 * Reads the engine's time on each access and caches nothing, so values follow its clock.
 */
namespace Korvex.Vantor.Utilities.TimeUtils;

/// <summary>The engine's own clock.</summary>
public sealed class EngineTimeProvider : ITimeProvider
{
    public float Time => Engine.Time.Seconds;

    public float DeltaTime => Engine.Time.Delta;

    public float TimeSinceLevelLoad => Engine.Time.SecondsSinceSceneLoad;
}
