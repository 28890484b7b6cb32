using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Korvex.Vantor.Utilities.Serialization;

/// <summary>
/// Reads and writes everything that the game stores as JSON: saved designs, maps and preferences. Parse and file errors
/// propagate to the caller.
/// </summary>
public static class SerializationUtils
{
    private static readonly UTF8Encoding _plainUtf8 = new(encoderShouldEmitUTF8Identifier: false);
    private static readonly GameDataContracts _contracts = new();
    private static readonly StrictDataContracts _readingContracts = new();

    public static void Serialize(object? value, TextWriter textWriter) => CreateSerializer(_contracts).Serialize(textWriter, value);

    public static string SerializeToString(object? value)
    {
        using var writer = new StringWriter();
        Serialize(value, writer);
        return writer.ToString();
    }

    /// <summary>Serializes for logging, omitting tokens, secrets and passwords, in dictionaries too.</summary>
    public static string SerializeToLogText(object? value)
    {
        var token = value is null ? JValue.CreateNull() : JToken.FromObject(value, CreateSerializer(_contracts));
        LogSecrets.Remove(token);
        return token.ToString(Formatting.None);
    }

    /// <summary>
    /// Writes a temporary file and replaces the target atomically, so a crash leaves either the old or the new file.
    /// </summary>
    public static void SerializeToDisk(object? value, string filePath)
    {
        using var bytes = new MemoryStream();
        using (var writer = new StreamWriter(bytes, _plainUtf8, leaveOpen: true)) Serialize(value, writer);
        SafeFile.Write(filePath, bytes.GetBuffer().AsSpan(0, (int)bytes.Length), durable: true);
    }

    public static void SerializeToPersistentDataPath(object? value, string filePath) =>
        SerializeToDisk(value, Machine.Folders.InPersistent(filePath));

    public static T? Deserialize<T>(TextReader textReader)
    {
        using var reader = new JsonTextReader(textReader) { CloseInput = false };
        return CreateSerializer(_readingContracts).Deserialize<T>(reader);
    }

    /// <summary>Reads the first member of this name, at any depth, and skips what comes before it. Null without such a member.</summary>
    public static T? DeserializeMember<T>(TextReader textReader, string name)
        where T : class
    {
        using var reader = new JsonTextReader(textReader) { CloseInput = false };
        while (reader.Read())
        {
            if (reader.TokenType != JsonToken.PropertyName || !name.Equals(reader.Value)) continue;
            reader.Read();
            return CreateSerializer(_readingContracts).Deserialize<T>(reader);
        }

        return null;
    }

    /// <summary>An empty string gives the default value.</summary>
    public static T? DeserializeFromString<T>(string? value)
    {
        if (string.IsNullOrEmpty(value)) return default;
        using var reader = new StringReader(value);
        return Deserialize<T>(reader);
    }

    /// <summary>False when the file is missing or empty.</summary>
    public static bool TryDeserializeFromDisk<T>(string filePath, out T? result)
    {
        result = default;
        if (!File.Exists(filePath)) return false;
        using var reader = new StreamReader(filePath, Encoding.UTF8);
        result = Deserialize<T>(reader);
        return result is not null;
    }

    public static bool TryDeserializeFromPersistentDataPath<T>(string path, out T? result) =>
        TryDeserializeFromDisk(Machine.Folders.InPersistent(path), out result);

    private static Newtonsoft.Json.JsonSerializer CreateSerializer(GameDataContracts contracts) => Newtonsoft.Json.JsonSerializer.Create(new JsonSerializerSettings
    {
        TypeNameHandling = TypeNameHandling.Auto,
        ReferenceLoopHandling = ReferenceLoopHandling.Ignore,
        Formatting = Formatting.None,
        ContractResolver = contracts,
        SerializationBinder = GameDataTypes.Binder,
    });
}
