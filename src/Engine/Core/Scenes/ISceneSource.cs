namespace Korvex.Engine;

/// <summary>Provides scenes, from content files or from test code.</summary>
public interface ISceneSource
{
    /// <summary>Names in build order; index 0 is the first scene of the program.</summary>
    IReadOnlyList<string> BuildOrder { get; }

    bool Has(string name);

    /// <summary>Starts prefetching the scene's assets on background threads.</summary>
    void Prefetch(string name)
    {
    }

    /// <summary>Loads the scene's assets within this frame's time budget. Returns true when the scene is ready to build.</summary>
    bool Prepare(string name, TimeSpan budget) => true;

    /// <summary>Creates the scene's objects and resolves their references, without running hooks. Main thread only.</summary>
    void Build(string name, SceneAssembly into);
}
