using System.Runtime;

namespace Korvex.Engine.Devices;

/// <summary>
/// Enables multicore JIT: the runtime records the methods that start-up needs and compiles them in the background on the next
/// launch. Even a precompiled build compiles thousands of generic methods before its first screen.
/// </summary>
public static class StartupProfile
{
    private static int _parts;

    /// <summary>Call first. A missing or outdated profile is ignored.</summary>
    public static void Begin(DataFolders folders)
    {
        ProfileOptimization.SetProfileRoot(folders.Persistent);
        ProfileOptimization.StartProfile("startup.profile");
        _parts = 1;
    }

    /// <summary>
    /// Call when the first scenario starts to load, which needs another thousand methods. Later calls do nothing, because a new
    /// recording would miss what is already compiled.
    /// </summary>
    public static void ContinueWithScenario()
    {
        if (Interlocked.CompareExchange(ref _parts, 2, 1) == 1) ProfileOptimization.StartProfile("scenario.profile");
    }
}
