/*
 * Maps short class names to resource types, then deserializes a resource's raw data into the
 * matching type. The constructor registers this library's own classes; further assemblies must be
 * included before their resources are parsed.
 */
using System.Reflection;
using Newtonsoft.Json;
using Nimbral.Common.Balancing;
using Nimbral.Common.Balancing.Model;

namespace Nimbral.Common.Caldor;

/// <summary>Finds a resource's class by its short name and fills the properties from its file.</summary>
public sealed class CaldorResourceParser : ICaldorResourceParser
{
    private readonly Dictionary<string, Type> _classes = new(StringComparer.Ordinal);
    private readonly JsonSerializer _serializer;

    /// <param name="refuseUnknownKeys">Throw on unknown keys instead of ignoring them.</param>
    public CaldorResourceParser(bool refuseUnknownKeys = false)
    {
        _serializer = JsonSerializer.Create(new JsonSerializerSettings
        {
            Converters = [ResourceIdConverter.Instance, ResourceRefConverter.Instance, FixedPointConverter.Instance],
            NullValueHandling = NullValueHandling.Ignore,
            MissingMemberHandling = refuseUnknownKeys ? MissingMemberHandling.Error : MissingMemberHandling.Ignore,
        });
        IncludeMapping(typeof(NimbralCommon).Assembly);
    }

    public void IncludeMapping(Assembly assembly)
    {
        // Two classes with the same short name in one assembly make ToDictionary throw, before the
        // shared map changes.
        var classes = assembly.GetExportedTypes()
            .Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(AbstractResource)))
            .ToDictionary(type => type.Name);
        // Across assemblies the last one included wins, so it can replace a class of the same
        // name.
        foreach (var (name, type) in classes)
            _classes[name] = type;
    }

    /// <summary>
    /// Returns null for an unknown type, which CaldorResourceConverter skips. The object's id comes
    /// from the data, not from resource.Id.
    /// </summary>
    public AbstractResource? ParseResource(CaldorResource resource) =>
        _classes.TryGetValue(resource.Type, out var type)
            ? (AbstractResource?)resource.Data.ToObject(type, _serializer)
            : null;
}
