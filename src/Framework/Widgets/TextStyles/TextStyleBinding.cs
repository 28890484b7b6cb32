/*
 * Brings a style from the shared table to the label next to it. Initialize supplies the table and
 * the asset provider; UpdateTextStyle then finds the region in use, the font style in it, and the
 * visual and size variants in that style. Flags, spacing and sizes are written at once, while font
 * and material come in through the SetFont and SetFontMaterial callbacks. A step that finds no
 * match ends the update or is skipped, without an exception.
 */
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;
using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Quendel.Core.DataManager;
using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.UI.TextStyleManager;

/// <summary>
/// Applies a text style to the rich label on its object. It leaves the label as authored until <see cref="Initialize"/> is
/// called. All indexes are the records' <c>Index</c> values, not list positions.
/// </summary>
[SingleOnObject]
public sealed class TextStyleBinding : Component
{
    /// <summary>
    /// Held statically rather than in each component, so one Initialize call serves many bindings.
    /// Both values start as null, which the readers below treat as "nothing to apply yet".
    /// </summary>
    private static readonly HostValue<TextStyleReferences?> _references = new(static () => null);
    private static readonly HostValue<IAddressableAssetsProvider?> _resourceProvider = new(static () => null);

    [Authored] private int _selectedFontIndex;
    [Authored] private int _selectedVisualIndex;
    [Authored] private int _selectedSizeIndex;
    private RichLabel? _targetText;
    private int _regionIndex;

    public static TextStyleReferences? References => _references.Value;

    public static IAddressableAssetsProvider? ResourceProvider => _resourceProvider.Value;

    public int SelectedFontIndex { get => _selectedFontIndex; set => _selectedFontIndex = value; }

    public int SelectedVisualIndex { get => _selectedVisualIndex; set => _selectedVisualIndex = value; }

    public int SelectedSizeIndex { get => _selectedSizeIndex; set => _selectedSizeIndex = value; }

    /// <summary>True until the first attempt to apply a style.</summary>
    public bool CreatedButNotSet { get; private set; } = true;

    /// <summary>
    /// Null before Initialize, and also when no region carries the used index.
    /// </summary>
    private static TextStyleRegion? UsedRegion => References is { } table ? GetSelectedElement(table.DataCollection, table.UsedRegionIndex) : null;

    public static void Initialize(TextStyleReferences references, IAddressableAssetsProvider resourceProvider)
    {
        _references.Value = references;
        _resourceProvider.Value = resourceProvider;
    }

    /// <summary>
    /// The first match wins if two elements share an index; a null list or no match gives null.
    /// With the indexes 0, 5 and 7, asking for 5 returns the second element and asking for 1
    /// returns null.
    /// </summary>
    public static T? GetSelectedElement<T>(List<T>? list, int dataIndex)
        where T : StringData =>
        list?.Find(element => element.Index == dataIndex);

    /// <summary>A negative index means the selected style. Font and material may arrive frames later.</summary>
    public void UpdateTextStyle(int index)
    {
        // Stands before the flag is cleared: without a table or regions, CreatedButNotSet stays
        // true and a later call can still do the first styling.
        if (References?.DataCollection is not { Count: > 0 }) return;
        CreatedButNotSet = false;
        if (_targetText is not { } label || UsedRegion is not { FontStyleDatas.Count: > 0 } region) return;
        // Remembered before the style lookup, so it names the region last tried even if that
        // lookup finds nothing.
        _regionIndex = region.Index;
        // With -1 and a selected font index of 2, the style whose Index is 2 is taken. Zero is an
        // ordinary index, not a request for the selection.
        if (GetSelectedElement(region.FontStyleDatas, index < 0 ? _selectedFontIndex : index) is not { } style) return;

        ResourceProvider?.LoadAsset<Font>(style.FontGuid, SetFont);
        // Must come before the visual variant, which may replace these flags.
        label.FontStyles = style.FontStyleFlags;
        // A variant that is not found is no error; the label keeps the values it has.
        if (GetSelectedElement(style.VisualStyleDatas, _selectedVisualIndex) is { } visual) Apply(visual, label);
        if (GetSelectedElement(style.SizeTypeDatas, _selectedSizeIndex) is { } size) Apply(size, label);
    }

    /// <summary>An unknown name applies the selected style.</summary>
    public void UpdateTextStyle(string styleName)
    {
        // The first style with exactly this name counts. No match turns into -1, which the other
        // overload reads as the selected style.
        if (UsedRegion is { FontStyleDatas.Count: > 0 } region)
            UpdateTextStyle(region.FontStyleDatas.Find(style => style.ObjectName == styleName)?.Index ?? -1);
    }

    public void SetFont(Font? font)
    {
        // As a load callback this can run after the label has gone, so the label is checked again
        // here. A null font leaves the present one in place.
        if (font is not null && !IsMissing(_targetText)) _targetText.Font = font;
    }

    public void SetFontMaterial(Material? material)
    {
        if (material is not null && !IsMissing(_targetText)) _targetText.Material = material;
    }

    protected override void OnCreated()
    {
        _targetText = GetComponent<RichLabel>();
        // Only a warning: UpdateTextStyle stops by itself when there is no label.
        if (_targetText is null)
            QuendelLogger.Instance.Warn($"{nameof(TextStyleBinding)} - Awake: There is no {nameof(RichLabel)} component attached!", Owner);
        UpdateTextStyle(_selectedFontIndex);
    }

    protected override void OnEnabled()
    {
        if (References is { } table && table.GetRegionIndexForLanguage("", static language => language) != _regionIndex) UpdateTextStyle(-1);
    }

    private static void Apply(SizeTypeData size, Label label)
    {
        label.AutoSizes = size.EnableFlexibleSizing;
        label.MinFontSize = size.MinSize;
        label.MaxFontSize = size.MaxSize;
        label.FontSize = size.FontSize;
    }

    private void Apply(VisualStyleData visual, Label label)
    {
        // Without the override, the flags of the font style that were set just before remain.
        if (visual.OverrideFontStyling) label.FontStyles = visual.FontStyleFlags;
        // An empty key means that the variant names no material, so none is requested and the
        // label's own is not touched from here.
        if (visual.MaterialGuid.Length > 0) ResourceProvider?.LoadAsset<Material>(visual.MaterialGuid, SetFontMaterial);
        label.CharacterSpacing = visual.CharacterSpacing;
        label.WordSpacing = visual.WordSpacing;
        label.LineSpacing = visual.LineSpacing;
        label.ParagraphSpacing = visual.ParagraphSpacing;
    }
}
