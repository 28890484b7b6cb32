using System.Runtime;

namespace Korvex.Engine.Devices;

/// <summary>
/// Has the runtime record which methods a start needs, and prepare them on another thread during the next one. Even a precompiled
/// build compiles thousands of generic methods before its first screen.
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
