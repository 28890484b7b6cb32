using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>
/// Something of the interface that is no canvas and has its place between them, such as a burst of particles. Its object is
/// sorted as a canvas there would be.
/// </summary>
public interface IBetweenCanvases
{
    SceneObject Owner { get; }

    /// <summary>One of <see cref="SortingLayers"/>.</summary>
    string SortingLayer { get; }

    int SortingOrder { get; }

    Material? Material { get; }

    Texture? MainTexture { get; }

    /// <summary>Adds this frame's triangles to an empty mesh, in pixels from the lower left of the window.</summary>
    void AddTo(UiMesh mesh);
}
