using System.Reflection;
using System.Runtime;
using System.Runtime.CompilerServices;

namespace Korvex.Engine.Devices;

/// <summary>
/// Enables multicore JIT: the runtime records the methods that start-up needs and compiles them in the background on the next
/// launch. Even a precompiled build compiles thousands of generic methods before its first screen.
/// </summary>
public static class StartupProfile
{
    private static readonly Lock _lock = new();
    private static Recording _recording;

    private enum Recording
    {
        None,
        Start,
        StartIsSaved,
        Scenario,
    }

    /// <summary>Call first. A missing or outdated profile is ignored.</summary>
    public static void Begin(DataFolders folders)
    {
        ProfileOptimization.SetProfileRoot(folders.Persistent);
        ProfileOptimization.StartProfile("startup.profile");
        _recording = Recording.Start;
    }

    /// <summary>
    /// Ends the recording of the start. Saving it takes 70 ms, in which every thread waits that calls a method for the first time. So
    /// call it while the player reads, or the scenario starts to load that much later.
    /// </summary>
    public static void Save() => Task.Run(static () =>
    {
        lock (_lock)
        {
            if (_recording != Recording.Start) return;
            ProfileOptimization.StartProfile("");
            _recording = Recording.StartIsSaved;
        }
    });

    /// <summary>
    /// Call when the first scenario starts to load, which needs another thousand methods. Later calls do nothing, because a new
    /// recording would miss what is already compiled.
    /// </summary>
    /// <param name="builders">The assemblies that build the scenario's land.</param>
    public static void ContinueWithScenario(params Assembly[] builders)
    {
        lock (_lock)
        {
            if (_recording is not (Recording.Start or Recording.StartIsSaved)) return;
            ProfileOptimization.StartProfile("scenario.profile");
            _recording = Recording.Scenario;
        }

        Task.Run(() => CompileOptimized(builders));
    }

    /// <summary>Compiles what is marked as AggressiveOptimization. Publishing does not precompile it, and the first start has no profile.</summary>
    private static void CompileOptimized(Assembly[] assemblies)
    {
        const BindingFlags Declared =
            BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;
        foreach (var method in assemblies.SelectMany(static assembly => assembly.GetTypes()).SelectMany(static type => type.GetMethods(Declared)))
        {
            var isOptimized = method.MethodImplementationFlags.HasFlag(MethodImplAttributes.AggressiveOptimization);
            if (isOptimized && !method.ContainsGenericParameters) RuntimeHelpers.PrepareMethod(method.MethodHandle);
        }
    }
}
