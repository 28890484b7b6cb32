namespace Korvex.Vantor.System.SideEffectContainers;

/// <inheritdoc/>
public sealed class SideEffectsContainer : ISideEffectsContainer
{
    private static readonly ILogger _logger = LoggerProvider.Get<SideEffectsContainer>();

    private readonly Dictionary<Type, object> _cache = [];

    /// <summary>Null is ignored; a second object of the same type is an error.</summary>
    public void Add<T>(T? sideEffect)
        where T : class
    {
        if (EngineObject.IsMissing(sideEffect)) _logger.Warn("Skipping side effect registration {0} as it is null", typeof(T).FullName);
        else _cache.Add(typeof(T), sideEffect);
    }

    public T? Get<T>()
        where T : class
    {
        if (_cache.TryGetValue(typeof(T), out var sideEffect)) return (T)sideEffect;
        _logger.Warn("Side effect {0} not found!", typeof(T).FullName);
        return null;
    }

    public bool Contains(Type sideEffectType) => _cache.ContainsKey(sideEffectType);

    /// <summary>Registers the first matching active scene component, keyed by the second type argument.</summary>
    public void FindAndAddComponent<TComponent, TStored>()
        where TComponent : Component, TStored
        where TStored : class =>
        Add<TStored>(Find.First<TComponent>());
}
