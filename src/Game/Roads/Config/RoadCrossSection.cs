namespace Korvex.Vantor.Core.Roads.Config;

/// <summary>The dimensions that strips and junctions both derive from a road type, so that their cross-sections agree.</summary>
internal static class RoadCrossSection
{
    /// <summary>The asphalt's height above the ground. The node shader has the same value.</summary>
    public const float Lift = 0.1f;

    /// <summary>How far a kerb stands above the sidewalk or grass behind it.</summary>
    public const float KerbLip = 0.02f;

    extension(RoadConfig road)
    {
        public VisualRoadTexture Atlas => road.Texture ?? throw new InvalidOperationException($"The road type {road.Name} has no texture.");

        public bool HasSideStripe => road.SideStripe != SideStripeType.None;

        public bool HasMedian => road.CenterStripe is CenterStripeType.BrightGrass or CenterStripeType.DarkGrass;

        public float DrawnSideStripeWidth => road.HasSideStripe ? road.SideStripeWidth : 0f;

        public float DrawnSidewalkWidth => road.HasSidewalk ? road.SidewalkWidth : 0f;

        public float HalfVisualWidth => road.VisualWidth * 0.5f;
    }

    extension(VisualRoadTexture atlas)
    {
        public Vector2 GrassUv(SideStripeType type) => type == SideStripeType.DarkGrass ? atlas.DarkGrassUv : atlas.BrightGrassUv;

        public Vector2 GrassUv(CenterStripeType type) => type == CenterStripeType.DarkGrass ? atlas.DarkGrassUv : atlas.BrightGrassUv;

        public Vector2 StripeUv(bool isDashed) => isDashed ? atlas.DashedStripeUv : atlas.SolidStripeUv;
    }
}
