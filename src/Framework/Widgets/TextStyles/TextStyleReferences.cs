using Korvex.Engine;
using Korvex.Quendel.Core.DataManager;

namespace Korvex.Quendel.UI.TextStyleManager;

/// <summary>The table of text styles, grouped by language region.</summary>
public sealed class TextStyleReferences : DataContainer<TextStyleRegion>
{
    [Authored] private int _usedRegionIndex;
    [Authored] private List<TextStyleRegion>? _textStyleRegions = [new()];
    private List<TextStyleRegion>? _styleRegionsWorkingCopy;

    /// <summary>The region whose styles the bindings apply.</summary>
    public int UsedRegionIndex
    {
        get => _usedRegionIndex;
        set => _usedRegionIndex = value;
    }

    /// <summary>The region chosen for editing.</summary>
    public int SelectedRegionIndex { get; set; }

    public override List<TextStyleRegion>? DataCollection
    {
        get => _textStyleRegions;
        set => _textStyleRegions = value;
    }

    /// <summary>Made on first read.</summary>
    public override List<TextStyleRegion>? WorkingCopyCollection
    {
        get
        {
            if (_styleRegionsWorkingCopy is null) CreateWorkingCopy();
            return _styleRegionsWorkingCopy;
        }
        set => _styleRegionsWorkingCopy = value;
    }

    /// <summary>The list position of the first region that supports the language; 0 when there is none.</summary>
    public int GetRegionIndexForLanguage(string? language, Func<string, string>? getCleanLanguageFunc)
    {
        if (_textStyleRegions is null || string.IsNullOrEmpty(language) || getCleanLanguageFunc is null) return 0;
        return Math.Max(0, _textStyleRegions.FindIndex(region => region.SupportedLanguages.Select(getCleanLanguageFunc).Contains(language)));
    }

    public List<FontStyleData>? GetSelectedFontStyles() =>
        TextStyleBinding.GetSelectedElement(_textStyleRegions, SelectedRegionIndex)?.FontStyleDatas;
}
