using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>One draw call: a range of a canvas's indices. The clip rectangle is in pixels; null means no clipping.</summary>
public readonly record struct UiBatch(int First, int Count, Material? Material, Texture? Texture, Rect? Clip, Backdrop? Backdrop)
{
    internal bool CanMergeWith(in UiBatch next) =>
        ReferenceEquals(Material, next.Material) && ReferenceEquals(Texture, next.Texture) && Clip == next.Clip &&
        Backdrop is null && next.Backdrop is null;
}
