/*
 * Looks up named parameters in a serialized list and remembers each hit in a dictionary, which the
 * generic overload also uses before converting the value.
 */
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Nimbral.Common.Balancing.Model.Singleton;

/// <summary>Named values that belong to no other resource. Not used by the game.</summary>
[ProtoContract]
[ProtobufSubtype(3)]
public sealed class GlobalTableResource : AbstractSingleton
{
    private readonly Dictionary<string, ConfigurationParameter> _byKey = new(StringComparer.Ordinal);

    [ProtoMember(1)] public List<ConfigurationParameter>? ConfigurationParameters { get; set; }

    public ConfigurationParameter? Get(string key)
    {
        if (_byKey.TryGetValue(key, out var known)) return known;

        // The first of several equal keys wins.
        var found = ConfigurationParameters?.Find(parameter => parameter.Key == key);
        // Misses aren't stored, so a parameter added later is still found.
        if (found is not null) _byKey.Add(key, found);
        return found;
    }

    public T Get<T>(string key) =>
        (Get(key) ?? throw new KeyNotFoundException($"The global table has no parameter '{key}'")).Get<T>();
}
