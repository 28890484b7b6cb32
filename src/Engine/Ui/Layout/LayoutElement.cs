namespace Korvex.Engine;

/// <summary>Says what size its object wants, whatever its other components answer; or keeps it out of layouts.</summary>
public sealed class LayoutElement : Component, ILayoutSource
{
    [Authored] private float _preferredWidth = -1;
    [Authored] private float _preferredHeight = -1;
    [Authored("_ignoreLayout")] private bool _ignoresLayout;

    /// <summary>Below 0: no answer.</summary>
    public float PreferredWidth
    {
        get => _preferredWidth;
        set
        {
            if (_preferredWidth == value) return;
            _preferredWidth = value;
            MarkDirty();
        }
    }

    /// <summary>Below 0: no answer.</summary>
    public float PreferredHeight
    {
        get => _preferredHeight;
        set
        {
            if (_preferredHeight == value) return;
            _preferredHeight = value;
            MarkDirty();
        }
    }

    public bool IgnoresLayout
    {
        get => _ignoresLayout;
        set
        {
            if (_ignoresLayout == value) return;
            _ignoresLayout = value;
            MarkDirty();
        }
    }

    public int LayoutPriority => 1;

    protected override void OnEnabled() => MarkDirty();

    protected override void OnDisabled() => MarkDirty();

    protected internal override void OnValuesAnimated()
    {
        if (HasAnimatedChange) MarkDirty();
    }

    private void MarkDirty()
    {
        if (Owner?.Transform is RectTransform rect) LayoutQueue.Mark(rect);
    }
}
