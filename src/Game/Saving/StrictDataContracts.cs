/*
 * Tightens the shared JSON contracts for reading, while writing keeps the base class.
 * CreateProperty handles nulls in members; the array and dictionary contracts check their items
 * once they are filled. Both ways end in a JsonSerializationException, which callers can catch as
 * a JsonException like a parse error.
 */
using System.Collections;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Korvex.Vantor.Utilities.Serialization;

/// <summary>
/// The contracts for reading: a null in place of one of the game's models or collections is an error, unless the member is
/// nullable. Without this a damaged save would load, fail later and be overwritten.
/// </summary>
internal sealed class StrictDataContracts : GameDataContracts
{
    protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization memberSerialization)
    {
        var property = base.CreateProperty(member, memberSerialization);
        var type = property.PropertyType!;
        // A string is also an IEnumerable, hence the exception for it.
        var isContainer = IsGameModel(type) || (type != typeof(string) && type.IsAssignableTo(typeof(IEnumerable)));
        // DisallowNull rejects an explicit null but accepts a missing member. For a non-nullable
        // list Items, "Items": null fails, while JSON without Items leaves what the constructor
        // set. A Required value set by attribute wins.
        if (isContainer && IsGameModel(member.DeclaringType!) && IsNotNullable(member) && !property.IsRequiredSpecified)
            property.Required = Required.DisallowNull;
        return property;
    }

    protected override JsonArrayContract CreateArrayContract(Type objectType)
    {
        var contract = base.CreateArrayContract(objectType);
        // The runtime type of an item carries no nullable annotation, so a list declared with
        // nullable models rejects nulls too.
        if (IsGameModel(contract.CollectionItemType)) contract.OnDeserializedCallbacks.Add(static (items, _) => RejectNulls((IEnumerable)items));
        return contract;
    }

    protected override JsonDictionaryContract CreateDictionaryContract(Type objectType)
    {
        var contract = base.CreateDictionaryContract(objectType);
        if (IsGameModel(contract.DictionaryValueType))
            contract.OnDeserializedCallbacks.Add(static (items, _) => RejectNulls(((IDictionary)items).Values));
        return contract;
    }

    /// <summary>
    /// Covers classes of this assembly only; models moved to another one would lose the null
    /// checks.
    /// </summary>
    private static bool IsGameModel(Type? type) => type is { IsValueType: false } && type.Assembly == typeof(StrictDataContracts).Assembly;

    private static bool IsNotNullable(MemberInfo member) => member switch
    {
        PropertyInfo property => new NullabilityInfoContext().Create(property).ReadState == NullabilityState.NotNull,
        FieldInfo field => new NullabilityInfoContext().Create(field).ReadState == NullabilityState.NotNull,
        _ => false,
    };

    private static void RejectNulls(IEnumerable items)
    {
        foreach (var item in items)
            if (item is null) throw new JsonSerializationException("A collection contains null.");
    }
}
