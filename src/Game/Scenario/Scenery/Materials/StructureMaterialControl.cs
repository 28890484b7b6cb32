namespace Korvex.Utilities.Scenario;

/// <summary>
/// Applies a red overlay colour to objects, for authored bindings. A change shows after <see cref="UpdateAppliers"/>.
/// Not used by the game.
/// </summary>
public sealed class StructureMaterialControl : PropertySetter
{
    public static readonly int PROPERTYID_COLOR_OVERLAY = ShaderNames.Id("_ColorOverlay");

    [Authored] private List<ObjectMaterialInstanceProperties?> _appliers = [];
    [Authored] private Color _overlayColor = new(1, 1, 1, 0);

    public void SetInvalid() => _overlayColor = new Color(1, 0, 0);

    public void SetValid() => _overlayColor = _overlayColor with { A = 0 };

    public void UpdateAppliers()
    {
        foreach (var applier in _appliers)
        {
            if (!IsMissing(applier)) applier.UpdateProperties();
        }
    }

    public override void ApplyToMaterialBlock(PropertyBlock block) => block.SetColor(PROPERTYID_COLOR_OVERLAY, _overlayColor);

    protected override void OnCreated()
    {
        foreach (var applier in _appliers) applier?.Register(this);
    }
}
