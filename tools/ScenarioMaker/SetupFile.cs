using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using Korvex.Landscape;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Data;
using Korvex.Vantor.Utilities.Serialization;

namespace Korvex.ScenarioMaker;

/// <summary>
/// Rewrites the derived fields of a challenge setup and keeps its other lines. A file that the scenario editor saved has no
/// notice; what was built on its map is a maker's work and is kept too, and so is each camera that a maker has posed.
/// </summary>
internal static class SetupFile
{
    private const string Notice = "# From here on written by tools/ScenarioMaker.";

    // Small enough that the stubs of the street stay outside.
    private const float ChallengeMargin = 2;

    private static readonly string[] _fitted = ["_challengeCameraSetup", "_challengeAreaSettings"];
    private static readonly string[] _layers = ["_mapContentJson", "_mapWithoutChallengeContentJson", "_challengeContentJson"];

    /// <summary>Returns whether it wrote the map layers too.</summary>
    /// <param name="path">The setup's file.</param>
    public static bool Write(string path, ChallengeSetupSettings setup, LandModel land, int requirements)
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        var lawn = land.Plan.Lawns.Single().Points;
        var layers = new Layers(land);
        var pivot = Framing.BuildPivot(land);
        var (min, max) = (lawn.Aggregate(Vector3.Min), lawn.Aggregate(Vector3.Max));
        var old = File.ReadAllLines(path);
        var ownsLayers = old.Contains(Notice) || IsEmpty(setup);
        string[] buildCamera =
        [
            $"  _buildCameraPosition: [{pivot.X:0.#}, {pivot.Z:0.#}]",
            $"  _buildCameraOrientation: {Framing.Yaw}",
            $"  _buildCameraTilt: {Framing.BuildTilt}",
            $"  _buildCameraZoomFactor: {Framing.BuildZoom(lawn)}",
        ];
        string[] dioramaCamera =
        [
            $"  _dioramaCameraPosition: {Text(Framing.DioramaPosition(land, requirements))}",
            $"  _dioramaCameraRotationEuler: [{Framing.DioramaPitch}, {Framing.Yaw}, 0]",
        ];
        List<string> lines =
        [
            .. WithoutFields(old.TakeWhile(static line => line != Notice), ownsLayers ? [.. _fitted, .. _layers] : _fitted),
            .. ownsLayers ? [Notice] : Array.Empty<string>(),
            "_challengeCameraSetup:",
            .. FindPosed(old, "  _buildCamera") ?? buildCamera,
            .. FindPosed(old, "  _dioramaCamera") ?? dioramaCamera,
            "_challengeAreaSettings:",
            $"  _buildableAreaBounds: {Text(lawn)}",
            $"  _challengeAreaBounds: {Text(Outlines.Grow(lawn, ChallengeMargin))}",
            $"  _cameraBounds: {Text(Outlines.Grow([min, min with { Z = max.Z }, max, max with { Z = min.Z }], 6))}",
        ];
        if (ownsLayers) lines.Add($"_mapContentJson: {Json(layers.Map)}");
        if (ownsLayers && layers.HasChallengeContent)
        {
            lines.Add($"_mapWithoutChallengeContentJson: {Json(layers.WithoutChallenge)}");
            lines.Add($"_challengeContentJson: {Json(layers.Challenge)}");
        }

        File.WriteAllText(path, string.Join('\n', lines) + "\n");
        return ownsLayers;
    }

    private static bool IsEmpty(ChallengeSetupSettings setup) =>
        SerializationUtils.DeserializeFromString<PersistentMapDataModel>(setup.MapContentJson) is not { } map ||
        (map.RoadsPersistentModel.Graphs[RoadGraphViewType.Default].Segments.Count == 0 && map.StructurePersistentModel.Structures.Count == 0 &&
         map.NaturePersistentBrushModel.NatureProps.Count == 0);

    /// <summary>The lines of a camera that was saved in the editor, which writes all digits. This tool and new maps have round numbers.</summary>
    private static string[]? FindPosed(string[] lines, string start)
    {
        var camera = Array.FindAll(lines, line => line.StartsWith(start, StringComparison.Ordinal));
        return camera.Any(static line => Regex.IsMatch(line, @"\.\d{3}")) ? camera : null;
    }

    private static IEnumerable<string> WithoutFields(IEnumerable<string> lines, string[] fields)
    {
        var isDropped = false;
        foreach (var line in lines)
        {
            if (!line.StartsWith(' ')) isDropped = fields.Contains(line.Split(':')[0]);
            if (!isDropped) yield return line;
        }
    }

    private static string Text(Vector3 point) => $"[{point.X:0.#}, {point.Y:0.#}, {point.Z:0.#}]";

    private static string Text(IEnumerable<Vector3> polygon) => $"[{{ _vertices: [{string.Join(", ", polygon.Select(Text))}] }}]";

    private static string Json(object model) => $"'{SerializationUtils.SerializeToString(model).Replace("'", "''")}'";
}
