using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>
/// Triangles that are drawn in one call: a range of the picture's indices. The clip is in pixels; null cuts nothing.
/// </summary>
public readonly record struct UiBatch(int First, int Count, Material? Material, Texture? Texture, Rect? Clip, Backdrop? Backdrop)
{
    internal bool TakesMore(in UiBatch next) =>
        ReferenceEquals(Material, next.Material) && ReferenceEquals(Texture, next.Texture) && Clip == next.Clip &&
        Backdrop is null && next.Backdrop is null;
}
