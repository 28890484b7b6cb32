namespace Korvex.Utilities.Profilers;

/// <summary>A block of work that a profiler could measure; by itself it records nothing. Not used by the game.</summary>
public readonly struct ProfileSampleScope : IDisposable
{
    public ProfileSampleScope(string name)
    {
    }

    public void Dispose()
    {
    }
}
