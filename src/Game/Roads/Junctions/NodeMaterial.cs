using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Utilities;

namespace Korvex.Utilities.Scenario.Roads;

/// <summary>Fills in the properties of the node shader, apart from the arm matrices.</summary>
internal static class NodeMaterial
{
    private const float SurfaceEndRadius = 8f;

    private static readonly int _railsX = ShaderNames.Id("_RailsX");
    private static readonly int _railsZ = ShaderNames.Id("_RailsZ");
    private static readonly int _railShapes = ShaderNames.Id("_RailShapes");
    private static readonly int _mixedRails = ShaderNames.Id("_MixedRails");
    private static readonly int _mainSurfaces = ShaderNames.Id("_MainSurfaces");
    private static readonly int _mainRadii = ShaderNames.Id("_MainRadii");
    private static readonly int _centerRadius = ShaderNames.Id("_CenterRadius");
    private static readonly int _hiddenCrossings = ShaderNames.Id("_HiddenCrossings");

    /// <summary>The widest road's atlas is the main one. Where a path with another atlas joins, that is the second.</summary>
    public static Material Create(params RoadConfig[] roads)
    {
        var main = MainAtlas(roads);
        var second = roads.FirstOrDefault(road => road.Atlas != main)?.Atlas ?? main;
        var material = new Material(StandardShaders.Get("VANTOR/Node")) { CastsShadow = false };
        material.Values.SetTexture("_MainTex", main.Texture);
        material.Values.SetTexture("_SecondTex", second.Texture);
        material.Values.SetTexture("_NoiseTex", main.NoiseTexture);
        material.Values.SetVector("_NoiseScale", main.NoiseTexture is null ? Vector4.Zero : new Vector4(main.NoiseScale, 0f, 0f));
        material.Values.SetVector("_Kerb", new Vector4((main.KerbUv.X + main.KerbUv.Y) * 0.5f, main.KerbWidth, 0f, 0f));
        return material;
    }

    /// <summary>Sets the rails of one junction, and the area that its main surface covers.</summary>
    public static void SetShape(PropertyBlock block, IReadOnlyList<RoadConfig> roads, Vector3 center, ReadOnlySpan<ArmEnd> arms)
    {
        if (roads.Count < 2) return;

        var main = MainAtlas(roads);
        Matrix4x4 x = default, z = default, shapes = default;
        var mixed = Vector4.Zero;
        var hiddenCrossings = Vector4.Zero;
        for (var i = 0; i < roads.Count; i++) hiddenCrossings[i] = arms[i].HidesCrossing ? 1f : 0f;

        // A transition or a bend follows its centre line; any other junction has a rail along the kerb of each corner.
        var hasCorners = roads.Count > 2;
        for (var i = 0; i < (hasCorners ? roads.Count : 1); i++)
        {
            var next = (i + 1) % roads.Count;
            var rail = JunctionRail.Between(arms[i], hasCorners ? roads[i].AsphaltWidth : 0f, arms[next], hasCorners ? roads[next].AsphaltWidth : 0f);
            var repeats = MathF.Max(MathF.Round(main.GetUvYForLength(rail.LeadIn + rail.CurveLength + rail.LeadOut)), 1f);
            x[i] = new Vector4(rail.P0.X, rail.P1.X, rail.P2.X, rail.P3.X);
            z[i] = new Vector4(rail.P0.Y, rail.P1.Y, rail.P2.Y, rail.P3.Y);
            shapes[i] = new Vector4(rail.LeadIn, rail.CurveLength, rail.LeadOut, repeats);
            mixed[i] = roads[i].Atlas != main || roads[next].Atlas != main ? 1f : 0f;
        }

        block.SetMatrix(_railsX, x);
        block.SetMatrix(_railsZ, z);
        block.SetMatrix(_railShapes, shapes);
        block.SetVector(_mixedRails, mixed);
        block.SetVector(_hiddenCrossings, hiddenCrossings);
        if (mixed != Vector4.Zero) SetMainSurface(block, roads, main, center, arms);
    }

    private static VisualRoadTexture MainAtlas(IEnumerable<RoadConfig> roads) => roads.MaxBy(static road => road.AsphaltWidth)!.Atlas;

    // One tapered capsule for each arm with the main atlas, so that a street runs straight past the mouth of a path.
    private static void SetMainSurface(
        PropertyBlock block, IReadOnlyList<RoadConfig> roads, VisualRoadTexture main, Vector3 center, ReadOnlySpan<ArmEnd> arms)
    {
        var mainRoads = roads.Where(road => road.Atlas == main).ToArray();
        var isDeadEnd = mainRoads.Length == 1;
        Matrix4x4 segments = default;
        var radii = Vector4.Zero;
        for (var i = 0; i < roads.Count; i++)
        {
            if (roads[i].Atlas != main) continue;
            var inner = center.ToXz();
            var outer = arms[i].Position.ToXz();
            radii[i] = roads[i].AsphaltWidth;
            if (isDeadEnd)
            {
                // A street that only paths continue ends in a shallow arc at its anchor.
                inner = outer += Vectors.Normalize(arms[i].Direction.ToXz()) * SurfaceEndRadius;
                radii[i] = new Vector2(SurfaceEndRadius, radii[i] - main.KerbWidth).Length() + main.KerbWidth;
            }

            segments[i] = new Vector4(inner.X, inner.Y, outer.X, outer.Y);
        }

        block.SetMatrix(_mainSurfaces, segments);
        block.SetVector(_mainRadii, radii);
        block.SetFloat(_centerRadius, isDeadEnd ? Vector4.Sum(radii) : mainRoads.Min(static road => road.AsphaltWidth));
    }
}
