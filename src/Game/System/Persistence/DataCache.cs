namespace Korvex.Vantor.System.Persistence;

/// <summary>
/// Stores objects under exactly the type they were added as. Requesting a class that was added under its interface is an
/// easy mistake, so the error message suggests the registered types.
/// </summary>
public class DataCache<T> : IDisposable
    where T : class
{
    private static readonly ILogger _logger = LoggerProvider.Get<DataCache<T>>();

    private readonly Dictionary<Type, T?> _cache = [];

    /// <summary>Throws if the type is already present.</summary>
    public void Add<TK>(TK dataCache)
        where TK : class, T =>
        _cache.Add(typeof(TK), dataCache);

    /// <summary>Logs an error and returns null when there is none.</summary>
    public TK? Get<TK>()
        where TK : class, T
    {
        if (_cache.TryGetValue(typeof(TK), out var found)) return (TK?)found;
        _logger.Error(MissingEntryMessage("Get from cache", typeof(TK)));
        return null;
    }

    /// <summary>Like <see cref="Get{TK}"/>, but throws when there is none.</summary>
    public TK Require<TK>()
        where TK : class, T =>
        Find<TK>() ?? throw new InvalidOperationException(MissingEntryMessage("Get from cache", typeof(TK)));

    /// <summary>Returns null, without logging, when there is none.</summary>
    public TK? Find<TK>()
        where TK : class, T =>
        (TK?)Find(typeof(TK));

    /// <inheritdoc cref="Find{TK}"/>
    public T? Find(Type type) => _cache.GetValueOrDefault(type);

    public void Remove<TK>()
        where TK : class, T =>
        Remove(typeof(TK));

    public void Remove(Type type)
    {
        if (!_cache.Remove(type)) _logger.Error(MissingEntryMessage("Remove from cache", type));
    }

    public bool Contains<TK>()
        where TK : class, T =>
        _cache.ContainsKey(typeof(TK));

    /// <summary>Removes all entries without disposing them.</summary>
    public void Dispose()
    {
        _cache.Clear();
        GC.SuppressFinalize(this);
    }

    private static string NameOf(Type type) => type.IsGenericType
        ? $"{type.Name[..type.Name.IndexOf('`')]}<{string.Join(",", type.GetGenericArguments().Select(NameOf))}>"
        : type.Name;

    private string MissingEntryMessage(string operation, Type type)
    {
        var bases = new List<Type>();
        for (var at = type.BaseType; at is not null; at = at.BaseType) bases.Add(at);
        var hints = bases.Concat(type.GetInterfaces()).Where(_cache.ContainsKey).Select(NameOf).ToArray();
        var message = $"{operation} - {NameOf(type)} not found in {NameOf(typeof(DataCache<T>))}!";
        return hints.Length == 0 ? message : $"{message} Did you mean {string.Join(" or ", hints)}?";
    }
}
