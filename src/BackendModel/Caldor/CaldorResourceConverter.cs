using System.Reflection;
using Newtonsoft.Json;
using Nimbral.Common.Balancing.Model;

namespace Nimbral.Common.Caldor;

/// <summary>
/// Converts a folder of resource files into balancing resources. A file's folder name is the resource's class name; files
/// in other folders are skipped.
/// </summary>
public sealed class CaldorResourceConverter
{
    private readonly CaldorResourceReader _reader = new();
    private readonly CaldorResourceParser _parser;

    /// <param name="assemblies">Additional assemblies with resource classes.</param>
    public CaldorResourceConverter(params Assembly[] assemblies)
        : this(refuseUnknownKeys: false, assemblies)
    {
    }

    /// <param name="refuseUnknownKeys">Throw on unknown keys instead of ignoring them.</param>
    public CaldorResourceConverter(bool refuseUnknownKeys, params Assembly[] assemblies)
    {
        _parser = new CaldorResourceParser(refuseUnknownKeys);
        foreach (var assembly in assemblies)
            _parser.IncludeMapping(assembly);
    }

    /// <summary>Reads all resources under the folder. An invalid file throws, with its path and line.</summary>
    public List<AbstractResource> GetResource(string workingDirectory)
    {
        var resources = new List<AbstractResource>();
        foreach (var (file, data) in _reader.ReadYamlFiles(workingDirectory))
        {
            if (Parse(new ResourceDescriptorDTO { Id = file.Id, Name = file.Name, Type = file.Type, Data = data }) is { } resource)
                resources.Add(resource);
        }

        return resources;
    }

    private AbstractResource? Parse(ResourceDescriptorDTO file)
    {
        try
        {
            return _parser.ParseResource(new CaldorResource { Id = file.Id, Type = file.Type, Data = file.Data });
        }
        catch (Exception e) when (e is JsonException or FormatException or OverflowException)
        {
            var line = e switch
            {
                JsonSerializationException serialization => serialization.LineNumber,
                JsonReaderException reading => reading.LineNumber,
                _ => 0,
            };
            throw new InvalidDataException($"{file.Type}/{file.Name}{CaldorConstants.ResourceExt}({line}): {e.Message}", e);
        }
    }
}
