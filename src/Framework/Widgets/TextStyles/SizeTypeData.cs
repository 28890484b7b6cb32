/*
 * Stores one size variant of a font style, whose values TextStyleBinding writes to the label
 * unchanged. A new variant starts at size 24, with automatic sizing on between 12 and 36.
 */
using Korvex.Quendel.Core.DataManager;

namespace Korvex.Quendel.UI.TextStyleManager;

/// <summary>A variant of a font style: size and auto-size range.</summary>
public sealed class SizeTypeData : StringData
{
    private int _fontSize = 24;
    private int _minSize = 12;
    private int _maxSize = 36;
    private bool _enableFlexibleSizing = true;

    public SizeTypeData()
    {
    }

    public SizeTypeData(int index, string objectName)
        : base(index, objectName, "")
    {
    }

    public SizeTypeData(SizeTypeData data) => CopyData(data);

    public int FontSize { get => _fontSize; set => _fontSize = value; }

    public int MinSize { get => _minSize; set => _minSize = value; }

    public int MaxSize { get => _maxSize; set => _maxSize = value; }

    public bool EnableFlexibleSizing { get => _enableFlexibleSizing; set => _enableFlexibleSizing = value; }

    public override void CopyData(StringData data)
    {
        base.CopyData(data);
        // With data of another class only the base part is copied and the sizes here stay as they
        // are. The fields are plain values, so assigning them makes the copy independent.
        if (data is not SizeTypeData other) return;
        _fontSize = other._fontSize;
        _minSize = other._minSize;
        _maxSize = other._maxSize;
        _enableFlexibleSizing = other._enableFlexibleSizing;
    }
}
