/*
 * Builds a table of a type's fields by reflection and caches it per type for the life of the
 * process. Of returns the shared table, Fields gives the ordered list, and Find searches a
 * dictionary that also holds older names. For types derived from EngineObject only fields with
 * AuthoredAttribute count; for others, IsRecordField admits private fields too.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Korvex.Engine;

/// <summary>The authored fields of a type, base class first, in declaration order.</summary>
public sealed class AuthoredType
{
    private static readonly ConcurrentDictionary<Type, AuthoredType> _types = new();

    private readonly Dictionary<string, AuthoredField> _byName = [];

    private AuthoredType(Type type)
    {
        var chain = new Stack<Type>();
        // Pushing from the derived type upwards makes the stack yield the base class first. Each
        // level is queried separately because reflection on a derived type does not return private
        // base fields.
        for (var at = type; at is not null && at != typeof(object) && at != typeof(ValueType); at = at.BaseType) chain.Push(at);
        var isRecord = !typeof(EngineObject).IsAssignableFrom(type);
        var fields = new List<AuthoredField>();
        foreach (var level in chain)
            foreach (var field in level.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic |
                                                  BindingFlags.DeclaredOnly).OrderBy(static f => f.MetadataToken))
                if (isRecord ? IsRecordField(field) : field.IsDefined(typeof(AuthoredAttribute)))
                    fields.Add(new AuthoredField(field));
        Fields = fields;
        foreach (var field in fields)
        {
            // The first entry for a name wins. If a base and a derived class both declare a field
            // x, Find returns the base one, while Fields lists both.
            _byName.TryAdd(field.Name, field);
            foreach (var older in field.OlderNames) _byName.TryAdd(older, field);
        }
    }

    public IReadOnlyList<AuthoredField> Fields { get; }

    public static AuthoredType Of(Type type) => _types.GetOrAdd(type, static t => new AuthoredType(t));

    /// <summary>Finds a field by its current or an older name; null if there is none.</summary>
    public AuthoredField? Find(string name) => _byName.GetValueOrDefault(name);

    private static bool IsRecordField(FieldInfo field) =>
        !field.IsDefined(typeof(NotAuthoredAttribute)) && !typeof(Delegate).IsAssignableFrom(field.FieldType);
}
