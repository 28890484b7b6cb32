/*
 * Forwards reads of game time to one replaceable provider, so code that reads the clock here
 * follows a provider set through the property or Mock from its next read on.
 */
namespace Korvex.Vantor.Utilities.TimeUtils;

/// <summary>Game time through a clock that can be replaced.</summary>
public static class TimeUtils
{
    private static readonly HostValue<ITimeProvider> _currentTimeProvider = new(static () => new EngineTimeProvider());

    public static ITimeProvider CurrentTimeProvider
    {
        get => _currentTimeProvider.Value;
        set => _currentTimeProvider.Value = value;
    }

    public static float Time => CurrentTimeProvider.Time;

    public static float DeltaTime => CurrentTimeProvider.DeltaTime;

    public static float TimeSinceLevelLoad => CurrentTimeProvider.TimeSinceLevelLoad;

    /// <summary>
    /// Does the same as the property's setter.
    /// </summary>
    public static void Mock(ITimeProvider mockedTimeProvider) => CurrentTimeProvider = mockedTimeProvider;
}
