/*
 * Stores a build callback per scene name, run only by Build, beside a list that fixes the order.
 */
namespace Korvex.Engine;

/// <summary>Scenes written in code, in build order: for tests and small tools.</summary>
public sealed class CodeScenes : ISceneSource
{
    private readonly List<string> _order = [];
    private readonly Dictionary<string, Action<SceneAssembly>> _scenes = [];

    public IReadOnlyList<string> BuildOrder => _order;

    public CodeScenes Add(string name, Action<SceneAssembly> build)
    {
        // Adding A, B, then A again keeps the order A, B and replaces A's callback.
        if (!_scenes.ContainsKey(name)) _order.Add(name);
        _scenes[name] = build;
        return this;
    }

    public bool Has(string name) => _scenes.ContainsKey(name);

    /// <summary>
    /// An unregistered name throws KeyNotFoundException.
    /// </summary>
    public void Build(string name, SceneAssembly into) => _scenes[name](into);
}
