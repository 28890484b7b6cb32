using System.Numerics;

namespace Korvex.Engine;

/// <summary>The ground of a tile, for casts.</summary>
internal sealed class TerrainBody : ColliderBody
{
    public TerrainData? Data { get; set; }
    public Vector3 Corner { get; set; }

    protected override (Vector3 Center, Vector3 Reach) Bounds =>
        Data == null ? (Corner, Vector3.Zero) : (Corner + Data.Bounds.Center, Data.Bounds.Size * 0.5f);

    public override bool Cast(Vector3 origin, Vector3 direction, float limit, out Contact contact)
    {
        contact = default;
        if (Data == null || !Data.Cast(origin - Corner, direction, limit, out contact))
            return false;

        contact = contact with { Position = contact.Position + Corner };
        return true;
    }

    public override bool Meets(in MovingShape shape, out Contact contact)
    {
        contact = default;
        return Data != null && Data.Meets(shape, Corner, out contact);
    }
}
