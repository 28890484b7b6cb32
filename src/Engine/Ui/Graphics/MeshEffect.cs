namespace Korvex.Engine.Ui;

/// <summary>Post-processes the mesh of the graphics on its object.</summary>
public abstract class MeshEffect : Component
{
    /// <summary>Called after the graphic has built its mesh, while the effect is enabled.</summary>
    public abstract void ModifyMesh(UiMesh mesh);

    protected override void OnEnabled() => MarkDirty();

    protected override void OnDisabled() => MarkDirty();

    protected internal override void OnValuesAnimated()
    {
        if (HasAnimatedChange) MarkDirty();
    }

    /// <summary>Schedules a mesh rebuild before this frame is drawn.</summary>
    protected void MarkDirty()
    {
        for (var i = 0; i < Owner.Components.Count; i++)
            if (Owner.Components[i] is Graphic graphic) graphic.MarkVerticesDirty();
    }
}
