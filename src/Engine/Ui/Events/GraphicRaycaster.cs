namespace Korvex.Engine.Ui;

/// <summary>
/// Enables hit testing for the canvases on and below its object. Disabling it locks them all, including nested ones; they still
/// block input to the world.
/// </summary>
public sealed class GraphicRaycaster : Component
{
    internal override void Attach(SceneObject owner)
    {
        base.Attach(owner);
        InheritedUi.Invalidate();
    }

    internal override void FlagChanged() => InheritedUi.Invalidate();
}
