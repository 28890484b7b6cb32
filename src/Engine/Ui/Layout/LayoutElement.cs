namespace Korvex.Engine.Ui;

/// <summary>Overrides its object's preferred size, or excludes it from layout.</summary>
public sealed class LayoutElement : LayoutPart, ILayoutSource
{
    [Authored] private float _preferredWidth = -1;
    [Authored] private float _preferredHeight = -1;
    [Authored("_ignoreLayout")] private bool _ignoresLayout;

    /// <summary>Negative for no override.</summary>
    public float PreferredWidth
    {
        get => _preferredWidth;
        set => Set(ref _preferredWidth, value);
    }

    /// <summary>Negative for no override.</summary>
    public float PreferredHeight
    {
        get => _preferredHeight;
        set => Set(ref _preferredHeight, value);
    }

    public bool IgnoresLayout
    {
        get => _ignoresLayout;
        set => Set(ref _ignoresLayout, value);
    }

    public int LayoutPriority => 1;
}
