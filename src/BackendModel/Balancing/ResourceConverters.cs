using Nimbral.Common.Balancing.Model;
using Nimbral.Services.Utils;

namespace Nimbral.Common.Balancing;

/// <summary>Parses a GUID string as a <see cref="ResourceId"/>.</summary>
public sealed class ResourceIdConverter : TextConverter
{
    public static ResourceIdConverter Instance { get; } = new();

    public override bool CanConvert(Type objectType) => objectType == typeof(ResourceId);

    protected override object Parse(string text, Type type) => ResourceId.Of(text);
}

/// <summary>Parses a GUID string as a resource reference of the property's type.</summary>
public sealed class ResourceRefConverter : TextConverter
{
    public static ResourceRefConverter Instance { get; } = new();

    public override bool CanConvert(Type objectType) =>
        objectType.IsGenericType && objectType.GetGenericTypeDefinition() == typeof(ResourceRef<>);

    protected override object Parse(string text, Type type) => Activator.CreateInstance(type, Guid.Parse(text))!;
}

/// <summary>Parses a decimal string as a <see cref="FixedPoint"/>.</summary>
public sealed class FixedPointConverter : TextConverter
{
    public static FixedPointConverter Instance { get; } = new();

    public override bool CanConvert(Type objectType) => objectType == typeof(FixedPoint);

    protected override object Parse(string text, Type type) => FixedPointConversionUtil.Parse(text);
}
