namespace Korvex.Engine;

/// <summary>Where scenes come from: the content's files, or a test's own code.</summary>
public interface ISceneSource
{
    /// <summary>Names in build order; index 0 is the first scene of the program.</summary>
    IReadOnlyList<string> BuildOrder { get; }

    bool Has(string name);

    /// <summary>Begins to read on other threads what the scene needs.</summary>
    void ReadAhead(string name)
    {
    }

    /// <summary>
    /// Loads what the scene needs, for as long as this frame may take. True when nothing is left to do and the scene can
    /// be built at once.
    /// </summary>
    bool Prepare(string name, TimeSpan share) => true;

    /// <summary>
    /// Makes all objects of the scene and resolves their references. Nothing wakes yet. May be called from
    /// the main thread only.
    /// </summary>
    void Build(string name, SceneAssembly into);
}
