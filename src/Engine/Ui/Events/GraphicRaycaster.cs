namespace Korvex.Engine.Ui;

/// <summary>
/// Lets the pointer hit the canvases at and below its object. Switched off it locks all of them, nested ones included; they
/// still cover the world.
/// </summary>
public sealed class GraphicRaycaster : Component
{
    internal override void Attach(SceneObject owner)
    {
        base.Attach(owner);
        InheritedUi.Change();
    }

    internal override void FlagChanged() => InheritedUi.Change();
}
