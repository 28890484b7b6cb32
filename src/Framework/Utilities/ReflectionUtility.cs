using System.Reflection;

namespace Korvex.Quendel.Core.Utilities;

/// <summary>
/// Finds types and generic methods over all loaded assemblies, in their load order. For names of the program's own code;
/// names that come from data go through closed tables.
/// </summary>
public static class ReflectionUtility
{
    private static readonly Dictionary<string, Type?> _typeRegistry = [];

    /// <summary>By a name as an assembly itself resolves it. A miss is remembered.</summary>
    public static Type? GetTypeFromLoadedAssemblies(string typeName) =>
        FindOnce(typeName, assembly => assembly.GetType(typeName));

    /// <summary>By namespace, a point and the name. A miss is remembered.</summary>
    public static Type? GetTypeFromLoadedAssembliesWithFullName(string typeName) =>
        FindOnce(typeName, assembly => TypesOf(assembly).FirstOrDefault(type => type.FullName == typeName));

    /// <summary>Every class that can be made and derives from the type, which itself is not among them.</summary>
    public static List<Type> GetSubclassesFromLoadedAssemblies(Type baseType) =>
        [.. GetTypesFromLoadedAssemblies().Where(type => type is { IsClass: true, IsAbstract: false } && type.IsSubclassOf(baseType))];

    public static List<Type> GetTypesFromLoadedAssemblies() =>
        [.. AppDomain.CurrentDomain.GetAssemblies().SelectMany(TypesOf)];

    /// <summary>
    /// The first public generic method of that name which takes arguments of the given types, made for one type argument.
    /// </summary>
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

    private static Type? FindOnce(string typeName, Func<Assembly, Type?> find)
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
            // A library may carry types for a platform that is not here; the others still count.
            return exception.Types.OfType<Type>();
        }
    }
}
