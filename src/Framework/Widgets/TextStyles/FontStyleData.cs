/*
 * Holds one font style of a region: the asset key and flags of a font, and the visual and size
 * variants that go with it. TextStyleBinding picks a style by its Index and then takes one entry
 * from each of the two lists. Copying gives the new style its own lists and its own variants.
 */
using Korvex.Engine.Ui;
using Korvex.Quendel.Core.DataManager;

namespace Korvex.Quendel.UI.TextStyleManager;

/// <summary>A font with its visual and size variants.</summary>
public sealed class FontStyleData : StringData
{
    private List<VisualStyleData> _visualStyleDatas = [];
    private List<SizeTypeData> _sizeTypeDatas = [];
    private string _fontGuid = "";
    private string _fontPath = "";
    private string _fontName = "";
    private FontStyles _fontStyleFlags;

    public FontStyleData()
    {
    }

    public FontStyleData(int index, string objectName)
        : base(index, objectName, "")
    {
    }

    public FontStyleData(FontStyleData data) => CopyData(data);

    public List<VisualStyleData> VisualStyleDatas { get => _visualStyleDatas; set => _visualStyleDatas = value; }

    public List<SizeTypeData> SizeTypeDatas { get => _sizeTypeDatas; set => _sizeTypeDatas = value; }

    /// <summary>The asset key of the font.</summary>
    public string FontGuid { get => _fontGuid; set => _fontGuid = value; }

    public string FontPath { get => _fontPath; set => _fontPath = value; }

    public string FontName { get => _fontName; set => _fontName = value; }

    public FontStyles FontStyleFlags { get => _fontStyleFlags; set => _fontStyleFlags = value; }

    public override void CopyData(StringData data)
    {
        base.CopyData(data);
        // Data of another class gets only what the base copies; the fields below then keep their
        // values.
        if (data is not FontStyleData other) return;
        // Variants are mutable, so each goes through its copy constructor; with shared items, an
        // edit to one style would show in the other.
        _visualStyleDatas = other._visualStyleDatas.ConvertAll(static item => new VisualStyleData(item));
        _sizeTypeDatas = other._sizeTypeDatas.ConvertAll(static item => new SizeTypeData(item));
        _fontGuid = other._fontGuid;
        _fontPath = other._fontPath;
        _fontName = other._fontName;
        _fontStyleFlags = other._fontStyleFlags;
    }
}
