using Korvex.Engine.Entities;

namespace Korvex.Utilities.Scenario;

/// <summary>Multiplies the colours of an object's renderers, and of the entities that are converted from them.</summary>
public sealed class SetColorVariation : PropertySetter, IConvertsToEntity
{
    public static readonly int PROPERTYID_COLOR_VARIATION = ShaderNames.Id("_ColorVariation");

    /// <summary>Defaults to the one on this object.</summary>
    [Authored] private ObjectMaterialInstanceProperties? _properties;

    [Authored] private Color _color = Color.White;

    public Color Color
    {
        get => _color;
        set
        {
            _color = value;
            _properties?.UpdateProperties();
        }
    }

    public override void ApplyToMaterialBlock(PropertyBlock block) => block.SetColor(PROPERTYID_COLOR_VARIATION, _color);

    void IConvertsToEntity.OnConverted(EntityConversion conversion) =>
        SetColorVariationConversion.Convert(_properties?.Renderers ?? [], _color, conversion);

    protected override void OnCreated()
    {
        _properties ??= GetComponent<ObjectMaterialInstanceProperties>() ?? Owner.AddComponent<ObjectMaterialInstanceProperties>();
        _properties.Register(this);
    }
}

/// <summary>Carries a colour variation over to the entities that are converted from its renderers.</summary>
internal static class SetColorVariationConversion
{
    public static void Convert(IReadOnlyList<Renderer?> renderers, Color color, EntityConversion conversion)
    {
        foreach (var renderer in renderers)
        {
            if (!EngineObject.IsMissing(renderer) && conversion.EntitiesOf(renderer.Owner) is [var primary, ..])
                ApplyColorVariationSystem.Request(conversion.World, primary, color);
        }
    }
}
