/*
 * Resolves type names in JSON against a fixed set of types given at construction, and throws for a
 * name outside it. Only reading is restricted: names are written by the default binder without
 * consulting the set.
 */
using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Korvex.Library.Serializer.Json;

/// <summary>
/// Restricts JSON type names to an allowlist. Otherwise untrusted input could instantiate any type in the program.
/// </summary>
public sealed class ClosedTypeBinder : ISerializationBinder
{
    private readonly DefaultSerializationBinder _names = new();
    private readonly Dictionary<string, Type> _typesByName = [];

    public ClosedTypeBinder(IEnumerable<Type> types)
    {
        // Types with equal full names share one entry, and the last one wins.
        foreach (var type in types) _typesByName[type.FullName!] = type;
    }

    /// <summary>
    /// The assembly name is ignored; the full type name alone decides, and its case matters.
    /// </summary>
    public Type BindToType(string? assemblyName, string typeName) =>
        _typesByName.TryGetValue(typeName, out var type)
            ? type
            : throw new JsonSerializationException($"The type '{typeName}' is not allowed here.");

    public void BindToName(
        Type serializedType,
        [NotNullWhen(true)] out string? assemblyName,
        [NotNullWhen(true)] out string? typeName) =>
        _names.BindToName(serializedType, out assemblyName, out typeName);
}
