using System.Reflection;
using Newtonsoft.Json;
using Nimbral.Common.Balancing.Model;

namespace Nimbral.Common.Caldor;

/// <summary>
/// Turns a folder of resource files into balancing resources. The folder that holds a file names the resource's
/// class; files in folders of other names are left out.
/// </summary>
public sealed class CaldorResourceConverter
{
    private readonly CaldorResourceReader _reader = new();
    private readonly CaldorResourceParser _parser;

    /// <param name="assemblies">Libraries whose resource classes are known besides the platform's.</param>
    public CaldorResourceConverter(params Assembly[] assemblies)
        : this(refuseUnknownKeys: false, assemblies)
    {
    }

    /// <param name="refuseUnknownKeys">Fail on a key that names no property instead of ignoring it.</param>
    public CaldorResourceConverter(bool refuseUnknownKeys, params Assembly[] assemblies)
    {
        _parser = new CaldorResourceParser(refuseUnknownKeys);
        foreach (var assembly in assemblies)
            _parser.IncludeMapping(assembly);
    }

    /// <summary>All resources below the folder. One faulty file fails the whole, named with its line.</summary>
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
