using System.ComponentModel.DataAnnotations;
using System.Globalization;
using Nimbral.Common.Validation;
using ProtoBuf;
using ValueType = Nimbral.Common.Enums.ValueType;

namespace Nimbral.Common.Balancing.Model.Singleton;

/// <summary>A named value of the global table, stored as text together with its type. Not used by the game.</summary>
[ProtoContract]
public sealed class ConfigurationParameter : IValidation
{
    private object? _converted;

    [ProtoMember(1), Required] public string Key { get; set; } = null!;
    [ProtoMember(2), Required] public string Value { get; set; } = null!;
    [ProtoMember(3), Required] public ValueType Type { get; set; }

    /// <summary>Whether the parameter has a key and its text converts to its type.</summary>
    public bool Validate()
    {
        if (string.IsNullOrEmpty(Key) || Value is null || TargetType() is not { } target) return false;

        try
        {
            Convert.ChangeType(Value, target, CultureInfo.InvariantCulture);
            return true;
        }
        catch (Exception e) when (e is FormatException or OverflowException or InvalidCastException)
        {
            return false;
        }
    }

    /// <summary>
    /// Converts the value to <typeparamref name="T"/>. The result is cached, so later calls must use the same type.
    /// </summary>
    public T Get<T>() => (T)(_converted ??= Convert.ChangeType(Value, typeof(T), CultureInfo.InvariantCulture));

    private Type? TargetType() => Type switch
    {
        ValueType.Bool => typeof(bool),
        ValueType.DataTime => typeof(DateTime),
        ValueType.Float => typeof(float),
        ValueType.Int => typeof(int),
        ValueType.String => typeof(string),
        _ => null,
    };
}
