/*
 * Describes one look of a font style: spacing, an optional material and optional font flags.
 * TextStyleBinding applies it after the font style itself, so what is set here has the last word.
 * The material is named by its asset key and loaded when the variant is applied.
 */
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;
using Korvex.Quendel.Core.DataManager;

namespace Korvex.Quendel.UI.TextStyleManager;

/// <summary>A variant of a font style: material and spacing.</summary>
public sealed class VisualStyleData : StringData
{
    private float _characterSpacing;
    private float _lineSpacing;
    private float _wordSpacing;
    private float _paragraphSpacing;
    /// <summary>
    /// Empty means that the variant has no material of its own; the binding then requests none.
    /// </summary>
    private string _materialGuid = "";
    private string _materialPath = "";
    private string _materialName = "";
    /// <summary>
    /// TextStyleBinding does not read this reference; it loads the material by its key, so setting
    /// only this field changes nothing on a label.
    /// </summary>
    [NotAuthored] private Material? _fontMaterial;
    /// <summary>
    /// While false, the flags below have no effect on the label. If the font style has flags A and
    /// the variant has flags B, the label gets A when this is false and B alone when it is true;
    /// the two are not merged.
    /// </summary>
    private bool _overrideFontStyling;
    private FontStyles _fontStyleFlags;

    public VisualStyleData()
    {
    }

    public VisualStyleData(int index, string objectName)
        : base(index, objectName, "")
    {
    }

    public VisualStyleData(VisualStyleData data) => CopyData(data);

    public float CharacterSpacing { get => _characterSpacing; set => _characterSpacing = value; }

    public float LineSpacing { get => _lineSpacing; set => _lineSpacing = value; }

    public float WordSpacing { get => _wordSpacing; set => _wordSpacing = value; }

    public float ParagraphSpacing { get => _paragraphSpacing; set => _paragraphSpacing = value; }

    /// <summary>The asset key of the material.</summary>
    public string MaterialGuid { get => _materialGuid; set => _materialGuid = value; }

    public string MaterialPath { get => _materialPath; set => _materialPath = value; }

    public string MaterialName { get => _materialName; set => _materialName = value; }

    /// <summary>For editing tools; not stored.</summary>
    public Material? FontMaterial { get => _fontMaterial; set => _fontMaterial = value; }

    /// <summary>The variant's flags replace those of its font style.</summary>
    public bool OverrideFontStyling { get => _overrideFontStyling; set => _overrideFontStyling = value; }

    public FontStyles FontStyleFlags { get => _fontStyleFlags; set => _fontStyleFlags = value; }

    public override void CopyData(StringData data)
    {
        base.CopyData(data);
        // Data of another class leaves the fields of this one untouched.
        if (data is not VisualStyleData other) return;
        _characterSpacing = other._characterSpacing;
        _lineSpacing = other._lineSpacing;
        _wordSpacing = other._wordSpacing;
        _paragraphSpacing = other._paragraphSpacing;
        _materialGuid = other._materialGuid;
        _materialPath = other._materialPath;
        _materialName = other._materialName;
        // Copies the reference only, so both variants point to the same material object; the other
        // fields are values or strings and become independent.
        _fontMaterial = other._fontMaterial;
        _overrideFontStyling = other._overrideFontStyling;
        _fontStyleFlags = other._fontStyleFlags;
    }
}
