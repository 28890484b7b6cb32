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
            if (Change(ref _preferredWidth, value)) MarkDirty();
        }
    }

    /// <summary>Below 0: no answer.</summary>
    public float PreferredHeight
    {
        get => _preferredHeight;
        set
        {
            if (Change(ref _preferredHeight, value)) MarkDirty();
        }
    }

    public bool IgnoresLayout
    {
        get => _ignoresLayout;
        set
        {
            if (Change(ref _ignoresLayout, value)) MarkDirty();
        }
    }

    public int LayoutPriority => 1;

    protected override void OnEnabled() => MarkDirty();

    protected override void OnDisabled() => MarkDirty();

    protected internal override void OnValuesAnimated()
    {
        if (HasAnimatedChange) MarkDirty();
    }

    private void MarkDirty() => LayoutQueue.Mark(Owner);
}
