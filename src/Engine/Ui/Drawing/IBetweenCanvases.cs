using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>UI geometry that is not a canvas but is sorted among the canvases, such as a particle burst.</summary>
public interface IBetweenCanvases
{
    SceneObject Owner { get; }

    /// <summary>One of <see cref="SortingLayers"/>.</summary>
    string SortingLayer { get; }

    int SortingOrder { get; }

    Material? Material { get; }

    Texture? MainTexture { get; }

    /// <summary>Adds this frame's triangles to an empty mesh, in window pixels with the origin at the bottom left.</summary>
    void AddTo(UiMesh mesh);
}
