/*
 * Converts an object's fields to and from JSON by recursion over the field tables that
 * AuthoredType builds. Writing alternates between WriteFields and WriteValue, reading between
 * ApplyFields and ReadValue. In both directions a plain type goes to the JSON serializer, an array
 * or List is handled element by element, and anything else is treated as a nested record with
 * fields of its own. IsValue filters by the declared field type, so a reference or event is
 * skipped on reading even if the JSON names it.
 */
using System.Collections;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Korvex.Engine;

/// <summary>
/// Serializes the authored values of a component, data asset or record to JSON: base class first, in declaration order, enums as
/// numbers. References and event bindings are omitted because they are meaningless on another object.
/// </summary>
public static class AuthoredJson
{
    private static readonly JsonSerializerOptions _plainValues =
        new() { NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals };

    public static string Write(object owner) => WriteFields(owner).ToJsonString();

    /// <summary>Overwrites the fields present in the JSON; the others keep their values.</summary>
    public static void Apply(object owner, string json)
    {
        using var document = JsonDocument.Parse(json);
        ApplyFields(owner, document.RootElement);
    }

    public static object? Read(Type type, string json)
    {
        using var document = JsonDocument.Parse(json);
        return ReadValue(type, document.RootElement, null);
    }

    private static JsonObject WriteFields(object owner)
    {
        var json = new JsonObject();
        foreach (var field in AuthoredType.Of(owner.GetType()).Fields)
        {
            if (IsValue(field.Type)) json[field.Name] = WriteValue(field.Get(owner));
        }

        return json;
    }

    private static JsonNode? WriteValue(object? value)
    {
        if (value is null) return null;
        if (IsPlain(value.GetType())) return JsonSerializer.SerializeToNode(value, value.GetType(), _plainValues);
        // A string is enumerable too, so the plain check above must come first or text would be
        // written as an array of characters.
        if (value is IEnumerable list) return new JsonArray([.. list.Cast<object?>().Select(WriteValue)]);
        return WriteFields(value);
    }

    private static void ApplyFields(object owner, JsonElement json)
    {
        foreach (var member in json.EnumerateObject())
        {
            // Find also accepts older field names. A member that matches no field is skipped
            // without an error.
            if (AuthoredType.Of(owner.GetType()).Find(member.Name) is { } field && IsValue(field.Type))
            {
                // The current value is passed along so that a nested record is updated in place
                // and keeps the fields the JSON leaves out. A struct arrives as a boxed copy, so
                // the result must be stored back.
                field.Set(owner, ReadValue(field.Type, member.Value, field.Get(owner)));
            }
        }
    }

    private static object? ReadValue(Type type, JsonElement json, object? existing)
    {
        if (json.ValueKind == JsonValueKind.Null) return null;
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (IsPlain(type)) return json.Deserialize(type, _plainValues);
        if (ElementOf(type) is not { } element)
        {
            var record = existing ?? Activator.CreateInstance(type, nonPublic: true)!;
            ApplyFields(record, json);
            return record;
        }

        var items = Array.CreateInstance(element, json.GetArrayLength());
        // Elements get no existing value, so a list is replaced as a whole: applying two items to
        // a list of five leaves two, both built from new instances.
        for (var i = 0; i < items.Length; i++) items.SetValue(ReadValue(element, json[i], null), i);
        return type.IsArray ? items : Activator.CreateInstance(type, items);
    }

    private static bool IsPlain(Type type) =>
        type.IsPrimitive || type.IsEnum || type == typeof(string) || type == typeof(decimal) || type == typeof(Guid) ||
        type == typeof(DateTime) || type == typeof(TimeSpan);

    /// <summary>
    /// Looks through nested lists to the innermost element, so a List of SceneObject arrays is left
    /// out just like a single SceneObject field.
    /// </summary>
    private static bool IsValue(Type type) =>
        ElementOf(type) is { } element
            ? IsValue(element)
            : !typeof(EngineObject).IsAssignableFrom(type) && !typeof(AuthoredEventBase).IsAssignableFrom(type) &&
              !type.IsInterface;

    private static Type? ElementOf(Type type) =>
        type.IsArray ? type.GetElementType()
        : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0]
        : null;
}
