using Korvex.Engine;

namespace Korvex.Quendel.Core.Utilities;

/// <summary>Destroys its own object at a chosen moment, and with it a list of linked ones.</summary>
public sealed class DestroyObjectHandler : Component
{
    [Authored]
    private DestructionType _destructionType = DestructionType.OnStart;

    /// <summary>Seconds after the start, for <see cref="DestructionType.AfterTime"/>.</summary>
    [Authored]
    private float _destructionTime = 0;

    [Authored]
    private List<SceneObject?> _linkedObjects = [];

    /// <summary>When the object is destroyed.</summary>
    public enum DestructionType
    {
        None = 0,
        OnStart = 1,
        AfterTime = 2,

        /// <summary>The object survives scene loads.</summary>
        Never = 3,
    }

    /// <summary>Affects only lifecycle events that have not happened yet.</summary>
    public void SetDestructionType(DestructionType type) => _destructionType = type;

    protected override void OnCreated()
    {
        if (_destructionType == DestructionType.Never) Engine.Scenes.Keep(Owner);
    }

    protected override void OnStarted()
    {
        if (_destructionType == DestructionType.AfterTime) Destroy(Owner, _destructionTime);
        else if (_destructionType == DestructionType.OnStart) Destroy(Owner);
    }

    protected override void OnDestroyed()
    {
        foreach (var linked in _linkedObjects) Destroy(linked);
    }
}
