using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using Nimbral.Common.Protobuf;

namespace Nimbral.Common.Helpers;

/// <summary>Loads lists of records from JSON files next to the executable. Not used by the game.</summary>
public static class SeedHelper
{
    private static readonly JsonSerializerSettings _settings = new()
    {
        TypeNameHandling = TypeNameHandling.Auto,
        SerializationBinder = new RecordTypeBinder(),
    };

    /// <summary>Reads "{dataFolder}/{jsonFile}.json" below the program's folder and passes each item to the handler.</summary>
    /// <param name="jsonFile">Null takes the short name of <typeparamref name="T"/>.</param>
    public static List<T> LoadFromJson<T>(
        string? jsonFile = null, Action<T>? forLoopHandle = null, string dataFolder = "Data")
    {
        var path = $"{AppContext.BaseDirectory.TrimEnd('/', '\\')}/{dataFolder}/{jsonFile ?? typeof(T).Name}.json";
        if (!File.Exists(path)) throw new ApplicationException($"No file found at: {path}");

        var items = JsonConvert.DeserializeObject<List<T>>(File.ReadAllText(path), _settings) ?? [];
        if (forLoopHandle is not null) items.ForEach(forLoopHandle);
        return items;
    }

    /// <summary>Restricts type names in a file to the model assemblies; the JSON reader then checks assignability.</summary>
    private sealed class RecordTypeBinder : ISerializationBinder
    {
        public Type BindToType(string? assemblyName, string typeName)
        {
            var library = FormatterUtil.Assemblies.FirstOrDefault(library => library.GetName().Name == assemblyName);
            var type = library?.GetType(typeName);
            return type is not null && Generator.IsContract(type)
                ? type
                : throw new JsonSerializationException($"'{typeName}, {assemblyName}' is not a model type");
        }

        public void BindToName(Type serializedType, out string? assemblyName, out string? typeName)
        {
            assemblyName = serializedType.Assembly.GetName().Name;
            typeName = serializedType.FullName;
        }
    }
}
