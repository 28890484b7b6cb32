using System.Reflection;

namespace Korvex.Quendel.Core.Utilities;

/// <summary>
/// Finds types and generic methods in all loaded assemblies, in load order. Use only for names from our own code; names from data must
/// go through an allowlist. Not used by the game.
/// </summary>
public static class ReflectionUtility
{
    private static readonly Dictionary<string, Type?> _typeRegistry = [];

    /// <summary>Looks the name up in each assembly. Misses are cached.</summary>
    public static Type? GetTypeFromLoadedAssemblies(string typeName) =>
        FindCached(typeName, assembly => assembly.GetType(typeName));

    /// <summary>Looks a type up by its full name. Misses are cached.</summary>
    public static Type? GetTypeFromLoadedAssembliesWithFullName(string typeName) =>
        FindCached(typeName, assembly => TypesOf(assembly).FirstOrDefault(type => type.FullName == typeName));

    /// <summary>All concrete subclasses of the type, excluding the type itself.</summary>
    public static List<Type> GetSubclassesFromLoadedAssemblies(Type baseType) =>
        [.. GetTypesFromLoadedAssemblies().Where(type => type is { IsClass: true, IsAbstract: false } && type.IsSubclassOf(baseType))];

    public static List<Type> GetTypesFromLoadedAssemblies() =>
        [.. AppDomain.CurrentDomain.GetAssemblies().SelectMany(TypesOf)];

    /// <summary>The first public generic method with that name and parameter types, closed over one type argument.</summary>
    public static MethodInfo? GetGenericMethod(string methodName, Type type, Type typeParam, Type[]? parameters)
    {
        if (parameters is null) return null;

        return type.GetMethods()
            .FirstOrDefault(method =>
                method.Name == methodName && method.IsGenericMethod && Accepts(method.GetParameters(), parameters))?
            .MakeGenericMethod(typeParam);
    }

    private static bool Accepts(ParameterInfo[] taken, Type[] given) =>
        taken.Length == given.Length &&
        taken.Zip(given).All(pair => pair.First.ParameterType.IsAssignableFrom(pair.Second));

    private static Type? FindCached(string typeName, Func<Assembly, Type?> find)
    {
        if (!_typeRegistry.TryGetValue(typeName, out var type))
        {
            type = AppDomain.CurrentDomain.GetAssemblies().Select(find).FirstOrDefault(found => found is not null);
            _typeRegistry.Add(typeName, type);
        }

        return type;
    }

    private static IEnumerable<Type> TypesOf(Assembly assembly)
    {
        try
        {
            return assembly.GetTypes();
        }
        catch (ReflectionTypeLoadException exception)
        {
            // An assembly may contain types that cannot load on this platform; use the rest.
            return exception.Types.OfType<Type>();
        }
    }
}
