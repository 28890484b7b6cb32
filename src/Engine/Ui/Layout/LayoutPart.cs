namespace Korvex.Engine.Ui;

/// <summary>Base class of layout components: any change to them marks their object's layout dirty.</summary>
public abstract class LayoutPart : Component
{
    protected override void OnEnabled() => MarkDirty();

    protected override void OnDisabled() => MarkDirty();

    protected internal override void OnValuesAnimated()
    {
        if (HasAnimatedChange) MarkDirty();
    }

    protected void Set<T>(ref T field, T value)
    {
        if (Change(ref field, value)) MarkDirty();
    }

    private void MarkDirty() => LayoutQueue.Mark(Owner);
}
