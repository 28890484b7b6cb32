namespace Korvex.Engine.Ui;

/// <summary>A graphic under a point. A locked one blocks input to the world but receives no events.</summary>
public readonly record struct UiHit(Graphic Graphic, bool IsLocked)
{
    public SceneObject Object => Graphic.Owner;
}
