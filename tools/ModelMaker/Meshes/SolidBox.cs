using System.Numerics;

namespace Korvex.ModelMaker.Meshes;

/// <summary>The volume of a bevelled box; geometry entirely inside it is hidden.</summary>
public readonly struct SolidBox(Matrix4x4 toBox, Vector3 half, float bevel)
{
    private const float Skin = 0.002f;

    /// <param name="placement">Transform from box space, whose origin is the box's centre, to model space.</param>
    public static SolidBox Placed(Matrix4x4 placement, Vector3 half, float bevel)
    {
        Matrix4x4.Invert(placement, out var toBox);
        return new(toBox, half, bevel);
    }

    /// <summary>False for points on the surface.</summary>
    public bool Contains(Vector3 point)
    {
        var depth = half - Vector3.Abs(Vector3.Transform(point, toBox)) - new Vector3(Skin);
        return depth.X > 0 && depth.Y > 0 && depth.Z > 0
            && depth.X + depth.Y > bevel && depth.Y + depth.Z > bevel && depth.Z + depth.X > bevel
            && depth.X + depth.Y + depth.Z > bevel * 2;
    }
}
