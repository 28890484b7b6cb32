namespace Korvex.Utilities.Profilers;

/// <summary>Marks measured work: <c>using (ProfilerUtils.NewSampleScope("Fences")) { ... }</c>. Not used by the game.</summary>
public static class ProfilerUtils
{
    public static ProfileSampleScope NewSampleScope() => default;

    public static ProfileSampleScope NewSampleScope(string name) => new(name);
}
