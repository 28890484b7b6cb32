using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using YamlDotNet.Core;

namespace Nimbral.Common.Caldor;

/// <summary>Reads a tree of resource files, each one mapping of keys to values.</summary>
public sealed class CaldorResourceReader
{
    private static readonly JsonLoadSettings _noDuplicates = new()
    {
        DuplicatePropertyNameHandling = DuplicatePropertyNameHandling.Error,
    };

    /// <summary>Reads all files at any depth, in the order of their paths.</summary>
    public Dictionary<ResourceDescriptor, JObject> ReadYamlFiles(string workingDirectory)
    {
        var files = new Dictionary<ResourceDescriptor, JObject>();
        var paths = Directory.GetFiles(workingDirectory, CaldorConstants.ResourceMask, SearchOption.AllDirectories);
        foreach (var path in paths.Order(StringComparer.Ordinal))
        {
            var (id, data) = ReadFile(path);
            var descriptor = new ResourceDescriptor
            {
                Id = id,
                Name = Path.GetFileNameWithoutExtension(path),
                Type = Path.GetFileName(Path.GetDirectoryName(path)!),
            };
            if (!files.TryAdd(descriptor, data))
                throw new ArgumentException($"{path}: the id {id} is already used by another file");
        }

        return files;
    }

    /// <summary>The id and the whole mapping of one file; the id is empty when the file has none.</summary>
    public (Guid Id, JObject Data) ReadFile(string path)
    {
        using var text = File.OpenText(path);
        using var reader = new YamlTokenReader(text);
        try
        {
            var data = JObject.Load(reader, _noDuplicates);
            var id = data[CaldorConstants.IdFieldName] is JValue { Value: string idText } ? Guid.Parse(idText) : Guid.Empty;
            return (id, data);
        }
        catch (YamlException e)
        {
            throw new InvalidDataException($"{path}({e.Start.Line}): {e.Message}", e);
        }
        catch (InvalidOperationException e)
        {
            // The YAML library throws it without a message or a place. The reader is still at the last value before the mistake.
            const string message = "A bracket is not closed";
            throw new InvalidDataException(
                $"{path}({reader.LineNumber}): {message}", new JsonReaderException(message, "", reader.LineNumber, reader.LinePosition, e));
        }
        catch (Exception e) when (e is JsonException or FormatException)
        {
            throw new InvalidDataException($"{path}: {e.Message}", e);
        }
    }
}
