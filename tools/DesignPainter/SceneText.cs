using System.Globalization;
using System.Numerics;
using System.Text;

namespace Korvex.DesignPainter;

/// <summary>Writes a town as a scene file.</summary>
internal static class SceneText
{
    private static readonly Vector2[] _pond = [new(-11, 4), new(-3, 9), new(7, 6), new(11, -2), new(5, -8), new(-7, -6)];

    public static string Of(Town town, Theme theme, int seed)
    {
        var text = new StringBuilder();
        var yaw = -34 + seed % 5 * 5;
        Line($"objects:");
        Line($"- name: Camera");
        Line($"  components:");
        Line($"  - {{ type: Camera, _fieldOfView: 26, _near: 60, _far: 900, _isMain: true }}");
        Line($"  - {{ type: OrbitView, _focus: [0, 0, -2], _pitch: {33 + seed % 3 * 2}, _yaw: {yaw}, _distance: 204 }}");
        Line($"- name: Sky");
        Line($"  components: [SkyController, PostVolume]");
        Line($"- name: Tile");
        Line($"  layer: Terrain");
        Line($"  position: [-391, 0, -398]");
        Line($"  components: [{{ type: TerrainCollider, _data: {{ asset: Terrain_Meadow }} }}]");
        Line($"- name: Town");
        Line($"  components:");
        Line($"  - type: LandModel");
        Line($"    _plan:");
        var (x, z) = (Town.HalfWidth, Town.HalfDepth);
        Line($"      Outline: [[{-x}, 0, {-z}], [{-x}, 0, {z}], [{x}, 0, {z}], [{x}, 0, {-z}]]");
        Line($"      Streets:");
        foreach (var street in town.Streets)
            Line($"      - {{ Points: [{string.Join(", ", street.Select(Point))}] }}");
        if (theme.HasHarbour)
        {
            Line($"      Waters:");
            Line($"      - {{ IsQuay: true, Points: [[-70, 0, -17], [70, 0, -17], [70, 0, -60], [-70, 0, -60]] }}");
        }
        else if (theme.Pond is { } pond)
        {
            Line($"      Waters:");
            Line($"      - {{ Points: [{string.Join(", ", _pond.Select(corner => Point(pond + corner)))}] }}");
        }

        Line($"  - PlantedLand");
        Line($"  children:");
        foreach (var (model, at, heading) in town.Houses)
            Line($"  - {{ template: {model}, position: {Point(at)}, rotation: [0, {heading:F0}, 0] }}");
        if (theme.HasHarbour)
        {
            Line($"  - {{ template: Water_SailingBoat, position: [{-18 + seed % 4 * 9}, -0.1, -27], rotation: [0, {seed * 40 % 360}, 0] }}");
            Line($"  - {{ template: Water_FishingBoat, position: [{16 - seed % 5 * 8}, -0.1, -21], rotation: [0, 90, 0] }}");
        }

        Row("Lamps", "Street_Lamp", 4.5f, 19, 14);
        Line($"  - name: Fence");
        Line($"    components:");
        Line($"    - {{ type: LandFence, _fenceAsset: {{ asset: FenceType_Rail }}, _inset: 2.4, _spacing: 2 }}");
        Grove("Extras", theme.Extras, (int)(town.Quality * 14), 1.4f);
        Grove("Trees", theme.Trees, 10 + (int)(town.Quality * 60), 1.9f);
        Grove("Bushes", ["Plant_Bush1", "Plant_Bush2", "Plant_BlossomBush"], (int)(town.Quality * 70), 0.9f);
        Carpet("Grass", ["Plant_Grass1", "Plant_Grass2", "Plant_Grass3"], 500);
        Carpet("Flowers", ["Plant_FlowersWhite", "Plant_FlowersYellow", "Plant_FlowersRed", "Plant_FlowersPink"], (int)(town.Quality * 130));
        return text.ToString();

        void Line(FormattableString line) => text.AppendLine(line.ToString(CultureInfo.InvariantCulture));

        void Row(string name, string template, float offset, int spacing, int start)
        {
            Line($"  - name: {name}");
            Line($"    components: [{{ type: Row, _templates: [{{ asset: {template} }}], _offset: {offset}, _spacing: {spacing}, _start: {start}, _lift: 0.3, _clearance: 0.3 }}]");
        }

        void Grove(string name, string[] plants, int count, float clearance) => Planting(name, plants, $"_count: {count}, _clearance: {clearance.ToString(CultureInfo.InvariantCulture)}");

        void Carpet(string name, string[] plants, int count) => Planting(name, plants, $"_isCarpet: true, _count: {count}, _clearance: 0.3, _clumps: 0.45");

        void Planting(string name, string[] plants, string rules)
        {
            Line($"  - name: {name}");
            Line($"    components: [{{ type: Grove, _plants: [{string.Join(", ", plants.Select(plant => $"{{ asset: {plant} }}"))}], _radii: [{x}, {z}], _seed: {seed + 1}, {rules} }}]");
        }
    }

    private static string Point(Vector2 at) => string.Create(CultureInfo.InvariantCulture, $"[{at.X:F1}, 0, {at.Y:F1}]");
}
