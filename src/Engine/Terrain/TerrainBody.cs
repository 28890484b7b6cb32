using System.Numerics;
using Korvex.Engine.Physics;

namespace Korvex.Engine.Terrain;

/// <summary>The collision shape of a terrain tile.</summary>
internal sealed class TerrainBody : ColliderBody
{
    // Pads the bounds, or rounding could let a ray miss flat terrain or slip between two tiles.
    private const float Margin = 0.1f;

    public TerrainData? Data { get; set; }
    public Vector3 Corner { get; set; }

    protected override (Vector3 Center, Vector3 Extents) Bounds =>
        Data == null ? (Corner, Vector3.Zero) : (Corner + Data.Bounds.Center, Data.Bounds.Size * 0.5f + new Vector3(Margin));

    public override bool Cast(Vector3 origin, Vector3 direction, float limit, out Contact contact)
    {
        contact = default;
        if (Data == null || !Data.Cast(Corner, origin, direction, limit, out contact)) return false;

        contact = contact with { Position = contact.Position + Corner };
        return true;
    }

    public override bool Intersects(in MovingShape shape, out Contact contact)
    {
        contact = default;
        return Data != null && Data.Intersects(shape, Corner, out contact);
    }
}
