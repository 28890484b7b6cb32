using Korvex.Landscape;
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.ViewReference;

namespace Korvex.Vantor.Core.Submissions;

/// <summary>Captures the loaded design with the scenario's screenshot camera. Needs no UI, so tools can use it too.</summary>
public static class DesignScreenshot
{
    private const int JpegQuality = 90;

    /// <summary>The fraction of the picture's width or height that the design fills.</summary>
    private const float Fill = 0.9f;

    /// <summary>In metres. Keeps some land around a design of a few houses.</summary>
    private const float MinDistance = 125;

    /// <summary>How far the view may rise, as a fraction of half its height, to show the skyline in place of the table.</summary>
    private const float MaxRise = 0.23f;

    private const float PropHeight = 6;

    private const float FarAway = 1000;

    /// <summary>Returns the JPEG. The picture also stays in the screenshot camera's target.</summary>
    public static byte[] Take(IViewReferenceContainer views)
    {
        if (views is not { ScreenshotCamera: { Target: { } target } camera, DioramaCamera: { } dioramaCamera })
            throw new InvalidOperationException("The scene has no screenshot camera.");
        FrameDesign(camera, TurnToFront(dioramaCamera.Transform.Rotation));

        // Designs are rated against each other, so the picture must not depend on the player's machine.
        using (Quality.Use(Quality.High)) camera.Render();
        return target.ToJpeg(JpegQuality);
    }

    /// <summary>Halves the angle to the axis along which the front of the board runs, so that less of the table shows before it.</summary>
    private static Quaternion TurnToFront(Quaternion rotation)
    {
        var angles = Rotations.ToEuler(rotation);
        var front = MathF.Round(angles.Y / 90) * 90;
        return Rotations.Euler(angles with { Y = (angles.Y + front) / 2 });
    }

    /// <summary>Widens the frame until its edge cuts no house that the challenge starts with, nor the nearest corner of the board.</summary>
    private static void FrameDesign(Camera camera, Quaternion rotation)
    {
        var design = GetDesignPoints();
        var whole = GetStructures(PlacementSource.ChallengeSpace);
        if (Find.First<LandModel>() is { } land) whole.Add(land.FindNearestCorner(Vector3.Transform(-Vectors.Forward * FarAway, rotation)));
        List<Vector3[]> cut;
        do
        {
            Frame(camera, rotation, design);
            cut = whole.FindAll(points => points.Any(IsInView) && !points.All(IsInView));
            design.AddRange(cut.SelectMany(static points => points));
            whole.RemoveAll(cut.Contains);
        }
        while (cut.Count > 0);

        bool IsInView(Vector3 point)
        {
            var pixel = camera.WorldToScreen(point);
            return pixel.Z > 0 && Rect.FromMinMax(Vector2.Zero, camera.TargetSize).Contains(new Vector2(pixel.X, pixel.Y));
        }
    }

    /// <summary>Moves the camera as close as it can get with all points in view.</summary>
    private static void Frame(Camera camera, Quaternion rotation, List<Vector3> points)
    {
        var inView = points.ConvertAll(point => Vector3.Transform(point, Quaternion.Inverse(rotation)));
        var slope = MathF.Tan(float.DegreesToRadians(camera.FieldOfView / 2)) * Fill;
        var horizontal = Fit(inView.ConvertAll(static point => new Vector2(point.X, point.Z)), slope * camera.Aspect);
        var vertical = Fit(inView.ConvertAll(static point => new Vector2(point.Y, point.Z)), slope);
        var centreDepth = (inView.Min(static point => point.Z) + inView.Max(static point => point.Z)) / 2;
        var depth = MathF.Min(MathF.Min(horizontal.Y, vertical.Y), centreDepth - MinDistance);
        var rise = MathF.Min(vertical.Y - depth, (centreDepth - depth) * MaxRise) * slope;
        camera.Transform.SetPositionAndRotation(Vector3.Transform(new Vector3(horizontal.X, vertical.X + rise, depth), rotation), rotation);
    }

    /// <summary>The apex of the tightest wedge that opens towards +y with the given slope and contains all points.</summary>
    private static Vector2 Fit(List<Vector2> points, float slope)
    {
        var right = points.Max(point => point.X - slope * point.Y);
        var left = points.Min(point => point.X + slope * point.Y);
        return new Vector2((left + right) / 2, (left - right) / (2 * slope));
    }

    /// <summary>Points that enclose what the player has built, or the buildable area if nothing is built.</summary>
    private static List<Vector3> GetDesignPoints()
    {
        var readers = DataReaders.Cache;
        List<Vector3> points = [.. GetStructures(PlacementSource.UserSpace).SelectMany(static structure => structure)];
        var roads = readers.Require<RoadGraphDataReader>();
        foreach (var segment in roads.GetAllSegmentsOfGraph(RoadGraphViewType.Default).Where(static id => id.PlacementSource == PlacementSource.UserSpace))
            points.AddRange(roads.GetPointsFromSegment(segment, RoadGraphViewType.Default).Select(static point => point.Position));
        foreach (var prop in readers.Require<NatureBrushDataReader>().GetAllNatureProps().Where(static prop => prop.Id.PlacementSource == PlacementSource.UserSpace))
            points.AddRange(prop.Position, prop.Position + Vector3.UnitY * PropHeight);
        if (points.Count > 0) return points;

        var area = readers.Require<AreaBoundsAdapter>().GetExtends(AreaBoundsType.BuildableArea);
        return [new(area.XMin, 0, area.YMin), new(area.XMin, 0, area.YMax), new(area.XMax, 0, area.YMin), new(area.XMax, 0, area.YMax)];
    }

    /// <summary>The corners of each structure's plot and the top of its roof.</summary>
    private static List<Vector3[]> GetStructures(PlacementSource layer)
    {
        var structures = DataReaders.Cache.Require<IStructuresDataReader>();
        var tileSize = DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<StructuresGlobalConfig>().TileSizeInMetres;
        return [.. structures.GetAllStructuresData().Where(structure => structure.Id.PlacementSource == layer).Select(GetPoints)];

        Vector3[] GetPoints(StructureData structure)
        {
            var size = structures.GetStructureConfig(structure.Id)?.GetSize(tileSize) ?? Vector3.Zero;
            var corners = Enumerable.Range(0, 4).Select(i => new Vector3(i % 2 - 0.5f, 0, i / 2 - 0.5f) * size);
            return [structure.Position + Vector3.UnitY * size.Y, .. corners.Select(corner => structure.Position + Vector3.Transform(corner, structure.Rotation))];
        }
    }
}
