using Korvex.Engine;

namespace Korvex.Quendel.DevCon;

/// <summary>
/// The objects that instance commands run on, one per class. References are weak, so the console never keeps the services of
/// an unloaded area alive.
/// </summary>
public sealed class CheatInstanceRegistry
{
    private readonly Dictionary<Type, WeakReference> _instances = [];

    /// <summary>Registers under <typeparamref name="T"/>, not under the object's own class. The newest registration wins.</summary>
    public void RegisterInstance<T>(T instance)
        where T : class
    {
        if (IsRegistered<T>()) EngineLog.Info($"An instance of type {typeof(T).Name} has already been registered.");
        EngineLog.Info($"Register instance for reference of type {typeof(T).Name}");
        _instances[typeof(T)] = new WeakReference(instance);
    }

    public bool IsRegistered(Type type) => FindAlive(type) is not null;

    public bool IsRegistered<T>() => IsRegistered(typeof(T));

    public object GetInstance(Type type) =>
        FindAlive(type) ?? throw new InvalidOperationException($"No instance of type {type.Name} registered.");

    public T GetInstance<T>()
        where T : class =>
        (T)GetInstance(typeof(T));

    public void Unregister(Type type) => _instances.Remove(type);

    public void Unregister<T>() => Unregister(typeof(T));

    public void RemoveAllReferences() => _instances.Clear();

    private object? FindAlive(Type type)
    {
        if (!_instances.TryGetValue(type, out var reference)) return null;
        var target = reference.Target;
        if (!EngineObject.IsMissing(target)) return target;

        EngineLog.Info($"Removing dead reference to type {type.Name}");
        _instances.Remove(type);
        return null;
    }
}
