using Korvex.Engine;
using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.Input;
using Korvex.Quendel.UI.UiSystem.Loading;
using Korvex.Quendel.UI.UiSystem.Visual;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Korvex.Quendel.UI.UiSystem;

/// <summary>
/// Reads a UI setup from JSON. "$id" and "$ref" share objects; "$type" selects a class from an allowlist of setup types.
/// </summary>
public static class UiSetupReader
{
    private static readonly Type[] _families =
    [
        typeof(IUiElementSource), typeof(IUiElementVisibilityConfig), typeof(IUiStateVisibilityConfig), typeof(IInputLockStrategyConfig),
        typeof(UiSetup), typeof(UiElementDefinition), typeof(UiStateDefinition), typeof(UiElementReferenceDefinition),
        typeof(UiSubstate), typeof(GameAreaDefinition), typeof(UiAnimation),
    ];

    private static readonly JsonSerializerSettings _settings = new()
    {
        TypeNameHandling = TypeNameHandling.Objects,
        PreserveReferencesHandling = PreserveReferencesHandling.Objects,
        ObjectCreationHandling = ObjectCreationHandling.Replace,
        SerializationBinder = new SetupTypes(),
        Converters = [new ByClass<UiElement, UiElementDefinition>(), new ByClass<IUiState, UiStateDefinition>(), new CurveConverter()],
    };

    /// <summary>Throws a <see cref="JsonException"/> with the location when the JSON is not a valid setup.</summary>
    public static UiSetup Read(string json) =>
        JsonConvert.DeserializeObject<UiSetup>(json, _settings) ?? throw new JsonSerializationException("The UI setup is empty.");

    private static Type Find(string name, Type family) => TypeRegistry.Find(name, family) is [var type]
        ? type
        : throw new JsonSerializationException($"'{name}' is not the name of one {family.Name}.");

    /// <summary>The allowlist for "$type".</summary>
    private sealed class SetupTypes : ISerializationBinder
    {
        public Type BindToType(string? assemblyName, string typeName)
        {
            foreach (var family in _families)
            {
                if (TypeRegistry.Find(typeName, family) is [var type]) return type;
            }

            throw new JsonSerializationException($"The type '{typeName}' is not allowed here.");
        }

        public void BindToName(Type serializedType, out string? assemblyName, out string? typeName) =>
            (assemblyName, typeName) = (null, serializedType.Name);
    }

    /// <summary>Reads a dictionary of definitions keyed by class.</summary>
    private sealed class ByClass<TFamily, TDefinition> : JsonConverter<Dictionary<Type, TDefinition>>
        where TDefinition : class
    {
        public override bool CanWrite => false;

        public override Dictionary<Type, TDefinition> ReadJson(
            JsonReader reader,
            Type objectType,
            Dictionary<Type, TDefinition>? existingValue,
            bool hasExistingValue,
            JsonSerializer serializer)
        {
            var definitions = new Dictionary<Type, TDefinition>();
            while (reader.Read() && reader.TokenType == JsonToken.PropertyName)
            {
                var name = (string)reader.Value!;
                reader.Read();
                if (name.StartsWith('$')) continue;
                definitions.Add(Find(name, typeof(TFamily)), serializer.Deserialize<TDefinition>(reader)!);
            }

            return definitions;
        }

        public override void WriteJson(JsonWriter writer, Dictionary<Type, TDefinition>? value, JsonSerializer serializer) =>
            throw new NotSupportedException();
    }

    /// <summary>Reads a list of keys: time, value and optional in and out tangents.</summary>
    private sealed class CurveConverter : JsonConverter<Curve>
    {
        public override bool CanWrite => false;

        public override Curve ReadJson(JsonReader reader, Type objectType, Curve? existingValue, bool hasExistingValue, JsonSerializer serializer)
        {
            var curve = new Curve();
            foreach (var key in serializer.Deserialize<float[][]>(reader) ?? [])
            {
                curve.Add(key switch
                {
                    [var time, var value] => new CurveKey(time, value),
                    [var time, var value, var slopeIn, var slopeOut] => new CurveKey(time, value, slopeIn, slopeOut),
                    _ => throw new JsonSerializationException("A curve's key has two or four numbers."),
                });
            }

            return curve;
        }

        public override void WriteJson(JsonWriter writer, Curve? value, JsonSerializer serializer) => throw new NotSupportedException();
    }
}
