using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Structures.InputHandling;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Utilities.DataStructures;

namespace Korvex.Vantor.Core.Confirmation;

/// <summary>
/// Moves the confirmation panel to the slot where it hides the least of the drawn road and none of the shelf, each time it opens and
/// when the window changes its shape.
/// </summary>
public sealed class ConfirmationPanelPlacer : Component
{
    /// <summary>Siblings of the panel and of its size, in order of preference.</summary>
    [Authored] private List<RectTransform> _slots = [];

    private readonly BuildMenuHitTest _buildMenu = new();
    private Vector2 _screenSize;

    private Vector2 ScreenSize => ((RectTransform)Transform.Parent!.Transform).Size;

    protected override void OnEnabled() => Place();

    protected override void OnUpdate()
    {
        if (ScreenSize != _screenSize) Place();
    }

    private void Place()
    {
        _screenSize = ScreenSize;
        var footprint = GetStrokeFootprint();
        if (footprint.Count == 0 || Camera.Main is not { } camera) return;

        var best = _slots.Where(slot => !IsOnShelf(slot)).MinBy(slot => footprint.Count(quad => Covers(slot, quad, camera)));
        if (best is null) return;

        var panel = (RectTransform)Transform;
        panel.AnchorMin = best.AnchorMin;
        panel.AnchorMax = best.AnchorMax;
        panel.Pivot = best.Pivot;
        panel.AnchoredPosition = best.AnchoredPosition;
    }

    /// <summary>The shelf grows from the left, and in a narrow window reaches the middle.</summary>
    private bool IsOnShelf(RectTransform slot)
    {
        var leftEdge = slot.Point(new Vector3(slot.Rect.Center.X - slot.Size.X / 2, slot.Rect.Center.Y, 0));
        return _buildMenu.Contains(new Vector2(leftEdge.X, leftEdge.Y));
    }

    private static List<Quadrilateral> GetStrokeFootprint()
    {
        const RoadGraphViewType Preview = RoadGraphViewType.Preview;
        List<Quadrilateral> footprint = [];
        // The panel is also enabled while its screen loads, before there are any roads.
        if (DataReaders.Cache.Find<RoadGraphDataReader>() is not { } roads) return footprint;

        foreach (var id in roads.GetAllSegmentsOfGraph(Preview))
        {
            var stroke = roads.GetSegment(id, Preview);
            var width = DataReaders.Cache.Require<IConfigDataReader>().GetRoadConfig(stroke.RoadResourceRef)?.Width ?? 0f;
            footprint.AddRange(roads.GetRoadArea(stroke.FirstPoint, stroke.LastPoint, width, false, false, Preview, Vector3.Zero) ?? []);
        }

        return footprint;
    }

    private static bool Covers(RectTransform slot, Quadrilateral quad, Camera camera)
    {
        var min = new Vector2(float.MaxValue);
        var max = new Vector2(float.MinValue);
        foreach (var corner in (ReadOnlySpan<Vector3>)[quad.BottomLeft, quad.BottomRight, quad.TopLeft, quad.TopRight])
        {
            var screen = camera.WorldToScreen(corner);
            if (screen.Z <= 0f || !slot.ScreenPointToLocal(new Vector2(screen.X, screen.Y), slot.Canvas?.Camera, out var local)) return false;

            min = Vector2.Min(min, local);
            max = Vector2.Max(max, local);
        }

        return slot.Rect.Overlaps(Rect.FromMinMax(min, max));
    }
}
