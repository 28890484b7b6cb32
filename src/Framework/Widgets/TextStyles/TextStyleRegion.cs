/*
 * Groups the font styles for a set of languages; TextStyleBinding takes its styles from the region
 * whose Index is in use. Copying goes down through the font styles to their variants.
 */
using Korvex.Quendel.Core.DataManager;

namespace Korvex.Quendel.UI.TextStyleManager;

/// <summary>The font styles that a set of languages shares.</summary>
public sealed class TextStyleRegion : StringData
{
    private List<string> _supportedLanguages = [];
    private List<FontStyleData> _fontStyleDatas = [];

    /// <summary>
    /// Index 0 equals the initial used index in TextStyleReferences, so a new table finds its one
    /// region.
    /// </summary>
    public TextStyleRegion()
        : this(0, "Default")
    {
    }

    public TextStyleRegion(int index, string objectName)
        : base(index, objectName, "")
    {
    }

    public TextStyleRegion(TextStyleRegion data) => CopyData(data);

    public List<string> SupportedLanguages { get => _supportedLanguages; set => _supportedLanguages = value; }

    public List<FontStyleData> FontStyleDatas { get => _fontStyleDatas; set => _fontStyleDatas = value; }

    public override void CopyData(StringData data)
    {
        base.CopyData(data);
        if (data is not TextStyleRegion other) return;
        // Strings cannot change, so a new list is enough here; font styles can, so they are copied
        // one by one.
        _supportedLanguages = [.. other._supportedLanguages];
        _fontStyleDatas = other._fontStyleDatas.ConvertAll(static item => new FontStyleData(item));
    }
}
