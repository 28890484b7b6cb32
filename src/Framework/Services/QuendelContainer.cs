using System.Diagnostics.CodeAnalysis;
using Korvex.Engine;

namespace Korvex.Quendel.Core;

/// <summary>
/// Dependency container for framework code (logger, routine runner, update provider, localization and so on). It never
/// disposes its contents; a soft reset clears it.
/// </summary>
public static class QuendelContainer
{
    private static readonly HostValue<Dictionary<Type, object?>> _bindings = new(() => []);

    public static void Bind<T>(object? obj)
        where T : class =>
        _bindings.Value[typeof(T)] = obj;

    /// <summary>Throws when the type is not bound; code that may run before binding should use <see cref="TryGet"/>.</summary>
    public static T Get<T>()
        where T : class =>
        _bindings.Value.TryGetValue(typeof(T), out var bind)
            ? (T)bind!
            : throw new ArgumentException("Trying to get a non-existent bind for " + typeof(T).FullName);

    /// <summary>True also for a type bound to null.</summary>
    public static bool TryGet<T>([MaybeNull] out T bind)
        where T : class
    {
        var isBound = _bindings.Value.TryGetValue(typeof(T), out var value);
        bind = (T?)value;
        return isBound;
    }

    /// <summary>The object bound under exactly this type, or null.</summary>
    public static object? Find(Type type) => _bindings.Value.GetValueOrDefault(type);

    public static bool HasBind<T>()
        where T : class =>
        _bindings.Value.ContainsKey(typeof(T));

    public static void LoadConfig(IQuendelConfig config) => config.DoBindings();

    public static void ClearBindings() => _bindings.Value.Clear();
}
