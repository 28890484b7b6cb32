using Korvex.Engine;
using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.Core.Utilities;

/// <summary>
/// Base of singleton components. The first instance created survives scene loads; later ones destroy their object.
/// </summary>
public abstract class ComponentSingletonTemplate<T> : Component, IDestructible
    where T : Component, IDestructible
{
    private static readonly HostValue<T?> _instance = new(() => null);

    /// <summary>Found or, unless its class is abstract, created on demand; null once the program has begun to quit.</summary>
    public static T? Instance
    {
        get
        {
            if (!EngineHost.IsRunning || App.IsQuitting) return null;
            if (IsMissing(_instance.Value)) _instance.Value = FindOrCreate();
            return _instance.Value;
        }
    }

    public virtual bool DestructibleEntity => false;

    protected override void OnCreated()
    {
        if (IsMissing(_instance.Value)) _instance.Value = GetComponent<T>();

        var instance = Instance;
        if (!ReferenceEquals(instance, this))
        {
            DestroyNow(Owner);
            return;
        }

        if (!instance.DestructibleEntity) Engine.Scenes.Keep(Owner);
        SingletonAwake();
    }

    protected virtual void SingletonAwake()
    {
    }

    protected void DestroyInstance()
    {
        _instance.Value = null;
        Destroy(Owner);
    }

    private static T? FindOrCreate()
    {
        var found = SceneExtensions.FindObjectsOfTypeInScenes<T>(includeChildren: true, includePersistent: false);
        if (found.Count == 1) return found[0];
        if (found.Count == 0) return typeof(T).IsAbstract ? null : new SceneObject("(singleton) " + typeof(T).Name).AddComponent<T>();

        QuendelLogger.Instance.Error(
            "[Singleton] Something went really wrong  - there should never be more than 1 singleton! " +
            "Reopening the scene might fix it.  " + typeof(T).Name);
        return null;
    }
}
