using System.Text;
using Newtonsoft.Json;

namespace Korvex.Library.Serializer.Json;

/// <summary>JSON text, by default with type names where an object's class differs from the declared one.</summary>
public sealed class JsonSerializer : ISerializer
{
    /// <param name="specificJsonSettings">Used unchanged; null for the default.</param>
    /// <param name="readableTypes">With the default settings, the only types allowed in type names.</param>
    public JsonSerializer(JsonSerializerSettings? specificJsonSettings = null, params IEnumerable<Type> readableTypes) =>
        SerializerSettings = specificJsonSettings ?? new JsonSerializerSettings
        {
            TypeNameHandling = TypeNameHandling.Auto,
            ReferenceLoopHandling = ReferenceLoopHandling.Ignore,
            SerializationBinder = new ClosedTypeBinder(readableTypes),
        };

    public JsonSerializerSettings SerializerSettings { get; }

    public string GetSerializerUniqueName() => "json";

    public string Serialize<T>(T obj) => Serialize(obj, typeof(T));

    public string Serialize(object? obj, Type type) => JsonConvert.SerializeObject(obj, type, SerializerSettings);

    public T? Deserialize<T>(string str) => JsonConvert.DeserializeObject<T>(str, SerializerSettings);

    public object? Deserialize(string str, Type returnType) =>
        JsonConvert.DeserializeObject(str, returnType, SerializerSettings);

    public byte[] SerializeToBytes<T>(T obj) => Encoding.UTF8.GetBytes(Serialize(obj));

    public T? Deserialize<T>(byte[] bytes) => Deserialize<T>(Encoding.UTF8.GetString(bytes));

    public object? Deserialize(Stream stream, Type returnType) => throw new NotImplementedException();
}
