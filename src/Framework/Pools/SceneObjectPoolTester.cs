using System.Numerics;
using Korvex.Engine;
using Korvex.Quendel.Core.Logging;
using Korvex.Quendel.EditorExtensions.Attributes;

namespace Korvex.Quendel.Core.Instantiation.Pooling.Testing;

/// <summary>Manual test of a pool manager: each action requests instances of the authored template. Not used by the game.</summary>
public sealed class SceneObjectPoolTester : Component
{
    [Authored]
    private Transform? _poolRoot = null;

    /// <summary>A scene object or a component.</summary>
    [Authored]
    private EngineObject? _template = null;

    [Authored]
    private Vector3 _spawnPosition = default;

    /// <summary>Degrees.</summary>
    [Authored]
    private Vector3 _spawnRotation = default;

    [Authored]
    private Transform? _spawnRoot = null;

    [Authored]
    private int _populationAmount = 0;

    private SceneObjectPoolManager _manager = null!;

    private Quaternion SpawnRotation => Rotations.Euler(_spawnRotation);

    [InspectorButton]
    public void Get() => Run(template => _manager.Instantiate(template));

    [InspectorButton]
    public void GetInactive() => Run(template => _manager.InstantiateInactive(template));

    [InspectorButton]
    public void GetAt() => Run(template => _manager.Instantiate(template, _spawnPosition, SpawnRotation));

    [InspectorButton]
    public void GetAtInactive() => Run(template => _manager.InstantiateInactive(template, _spawnPosition, SpawnRotation));

    [InspectorButton]
    public void GetParentedAt() =>
        Run(template => _manager.Instantiate(template, _spawnPosition, SpawnRotation, _spawnRoot));

    [InspectorButton]
    public void GetParentedAtInactive() =>
        Run(template => _manager.InstantiateInactive(template, _spawnPosition, SpawnRotation, _spawnRoot));

    /// <summary>Does nothing: the engine has no scene view in which an instance could be selected.</summary>
    [InspectorButton]
    public void FreeSelected()
    {
    }

    [InspectorButton]
    public void Populate() => Run(template => _manager.Populate(template, _populationAmount));

    protected override void OnStarted()
    {
        _manager = new SceneObjectPoolManager(_poolRoot ?? Transform);
        QuendelContainer.Bind<SceneObjectPoolManager>(_manager);
    }

    /// <summary>Uses dynamic dispatch to pick the manager's overload for the template's runtime type.</summary>
    private void Run(Action<dynamic> action)
    {
        if (_template is null) return;
        if (_template is SceneObject or Component) action(_template);
        else QuendelLogger.Instance.Error("Unable to handle object of type {0}!", _template.GetType().FullName);
    }
}
