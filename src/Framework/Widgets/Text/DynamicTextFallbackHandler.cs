using Korvex.Engine;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.UI.TextTools;

/// <summary>Shows a text on the plain label of its object, or on a fallback label when the font lacks one of its characters.</summary>
public sealed class DynamicTextFallbackHandler : Component
{
    [Authored] private SceneObject? _fallbackText;
    [Authored] private string _dynamicTag = "IgnoreCanvasGroupHandler";
    private Graphic? _defaultGraphic;
    private Graphic? _fallbackGraphic;

    /// <summary>Writes only to plain labels.</summary>
    public static bool TrySetText(string text, Graphic? graphic)
    {
        if (graphic is not PlainLabel label) return false;
        label.Text = text;
        return true;
    }

    /// <summary>True for a plain label whose font has every character of the text.</summary>
    public static bool IsValid(string text, Graphic? graphic) => graphic is PlainLabel label && label.Font.HasGlyphs(text);

    public void SetText(string text)
    {
        if (_fallbackText is null)
        {
            TrySetText(text, _defaultGraphic);
            return;
        }

        var isValid = IsValid(text, _defaultGraphic);
        _defaultGraphic?.Enabled = isValid;
        _fallbackText.SetActive(!isValid);
        TrySetText(text, isValid ? _defaultGraphic : _fallbackGraphic);
    }

    public string GetText() => (_defaultGraphic is { Enabled: true } ? _defaultGraphic : _fallbackGraphic) is PlainLabel label ? label.Text : "";

    protected override void OnCreated()
    {
        _defaultGraphic = GetComponent<Graphic>();
        _fallbackGraphic = _fallbackText?.GetComponent<Graphic>();
        _fallbackText?.SetActive(false);
        if (_dynamicTag.Length > 0) Owner.Tag = _dynamicTag;
    }
}
