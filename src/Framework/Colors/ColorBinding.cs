using Korvex.Engine;
using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.ColorManager;

/// <summary>Applies a palette colour to its target on creation. Without a palette the target keeps its colour.</summary>
public abstract class ColorBinding : Component
{
    private static readonly HostValue<ColorReferences?> _references = new(static () => null);

    [Authored] private int _selectedIndex = -1;
    [Authored] private bool _applyAlpha;

    public int SelectedIndex
    {
        get => _selectedIndex;
        protected set => _selectedIndex = value;
    }

    /// <summary>When false, the target keeps its own alpha.</summary>
    public bool ApplyAlpha => _applyAlpha;

    /// <summary>The palette; null before it is set.</summary>
    public static ColorReferences? References => _references.Value;

    /// <summary>Sets the palette of all bindings that are created from now on.</summary>
    public static void Initialize(ColorReferences? references) => _references.Value = references;

    public void UpdateColor() => UpdateColor(SelectedIndex);

    /// <summary>A negative index means the selected colour, or the first one.</summary>
    public void UpdateColor(int colorIndex)
    {
        if (References is not { } palette) return;
        if (colorIndex < 0) colorIndex = Math.Max(0, SelectedIndex);
        if (palette.GetDataByIndex(colorIndex) is { } data) UpdateColor(data);
        else QuendelLogger.Instance.Warn("ColorData with index " + colorIndex + " not found!");
    }

    public void UpdateColor(string colorName)
    {
        if (References is { } palette && palette.TryGetData(colorName, out var data)) UpdateColor(data.Index);
    }

    /// <summary>Null when the palette has no such colour.</summary>
    public string? GetColorName() => References?.GetDataByIndex(SelectedIndex)?.ObjectName;

    /// <summary>Applies one entry of the palette. Groups call it on their members.</summary>
    public abstract void UpdateColor(ColorData colorData);

    /// <summary>Looks for the target again and applies the selected colour.</summary>
    public void Reset() => OnCreated();

    protected override void OnCreated() => UpdateColor();
}
