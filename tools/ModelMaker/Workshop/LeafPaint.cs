using Korvex.ModelMaker.Meshes;

namespace Korvex.ModelMaker.Workshop;

/// <summary>The colours of a crown, from its sunny top down to its shaded underside.</summary>
public readonly record struct LeafPaint(Color Top, Color Low)
{
    public LeafPaint Towards(LeafPaint other, float share) => new(Top.Towards(other.Top, share), Low.Towards(other.Low, share));
}
