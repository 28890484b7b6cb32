using System.Runtime;

namespace Korvex.Engine.Devices;

/// <summary>
/// Enables multicore JIT: the runtime records the methods that start-up needs and compiles them in the background on the next
/// launch. Even a precompiled build compiles thousands of generic methods before its first screen.
/// </summary>
public static class StartupProfile
{
    /// <summary>Call first. A missing or outdated profile is ignored.</summary>
    public static void Begin(DataFolders folders)
    {
        ProfileOptimization.SetProfileRoot(folders.Persistent);
        ProfileOptimization.StartProfile("startup.profile");
    }
}
