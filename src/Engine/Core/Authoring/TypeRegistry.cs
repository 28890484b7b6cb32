using System.Reflection;
using System.Text.Json;

namespace Korvex.Engine;

/// <summary>
/// Looks up the program's types by name. All its assemblies are loaded on first use, because a name looked up too early would be
/// cached as unknown.
/// </summary>
public static class TypeRegistry
{
    private static readonly Lazy<Assembly[]> _assemblies = new(LoadAssemblies);
    private static readonly Lazy<Type[]> _types = new(LoadTypes);
    private static readonly Lazy<ILookup<string, Type>> _byName = new(static () => _types.Value.ToLookup(static t => t.Name));

    /// <summary>The program's own assemblies, without third-party libraries, dependencies first.</summary>
    public static IReadOnlyList<Assembly> Assemblies => _assemblies.Value;

    public static IReadOnlyList<Type> Types => _types.Value;

    /// <summary>
    /// Concrete types with this short or full name that are assignable to the wanted type. Several results mean that the short
    /// name is ambiguous.
    /// </summary>
    public static IReadOnlyList<Type> Find(string name, Type wanted)
    {
        var found = new List<Type>();
        var isFull = name.Contains('.');
        foreach (var type in _byName.Value[name[(name.LastIndexOfAny(['.', '+']) + 1)..]])
            if (wanted.IsAssignableFrom(type) && !type.IsAbstract && !type.IsGenericTypeDefinition && (!isFull || type.FullName == name))
                found.Add(type);
        return found;
    }

    /// <summary>Creates one instance of every class that implements an interface, so that implementations need no registration.</summary>
    public static IReadOnlyList<T> CreateAll<T>() where T : class
    {
        var made = new List<T>();
        foreach (var type in Types)
            if (typeof(T).IsAssignableFrom(type) && type is { IsAbstract: false, IsGenericTypeDefinition: false })
                made.Add((T)Activator.CreateInstance(type, true)!);
        return made;
    }

    /// <summary>Start-up waits for this, and loading thousands of types takes a quarter of a second on one thread.</summary>
    private static Type[] LoadTypes()
    {
        var assemblies = _assemblies.Value;
        var types = new Type[assemblies.Length][];
        Parallel.For(0, assemblies.Length, i => types[i] = assemblies[i].GetTypes());
        return [.. types.SelectMany(static ofAssembly => ofAssembly)];
    }

    /// <summary>
    /// The deps.json file lists all our projects, including those that no code references. Without it (under a custom host),
    /// falls back to the assemblies already loaded.
    /// </summary>
    private static Assembly[] LoadAssemblies()
    {
        var list = (AppContext.GetData("APP_CONTEXT_DEPS_FILES") as string)?.Split(';').FirstOrDefault(File.Exists);
        if (list is null) return [typeof(TypeRegistry).Assembly, .. AppDomain.CurrentDomain.GetAssemblies().Where(IsOurs)];
        using var json = JsonDocument.Parse(File.ReadAllText(list));
        var projects = json.RootElement.GetProperty("libraries").EnumerateObject()
            .Where(static l => l.Value.GetProperty("type").GetString() == "project").Select(static l => l.Name).ToHashSet();
        var names = new HashSet<string>();
        foreach (var target in json.RootElement.GetProperty("targets").EnumerateObject())
            foreach (var library in target.Value.EnumerateObject())
                if (projects.Contains(library.Name) && library.Value.TryGetProperty("runtime", out var files))
                    foreach (var file in files.EnumerateObject())
                        names.Add(Path.GetFileNameWithoutExtension(file.Name));
        var loaded = names.Select(static n => Assembly.Load(new AssemblyName(n))).ToDictionary(static a => a.GetName().Name!);
        var ordered = new List<Assembly>();
        foreach (var name in names.Order(StringComparer.Ordinal)) Add(loaded[name], loaded, ordered);
        return [.. ordered];
    }

    private static void Add(Assembly assembly, Dictionary<string, Assembly> known, List<Assembly> into)
    {
        if (into.Contains(assembly)) return;
        foreach (var reference in assembly.GetReferencedAssemblies())
            if (known.TryGetValue(reference.Name!, out var needed)) Add(needed, known, into);
        if (!into.Contains(assembly)) into.Add(assembly);
    }

    private static bool IsOurs(Assembly assembly) =>
        assembly.GetReferencedAssemblies().Any(static r => r.Name == typeof(TypeRegistry).Assembly.GetName().Name);
}
