/*
 * Lists the graphics under a pixel by walking the non-world canvases, and the graphics within
 * each, from last to first. Canvases without a raycaster contribute nothing, while locked ones
 * still yield hits that carry the lock, so callers can count them as UI yet skip them as targets.
 */
using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>Finds the graphics under a pixel.</summary>
internal static class HitTest
{
    /// <summary>Front to back, covered ones included.</summary>
    public static void Collect(Vector2 pixel, List<UiHit> into)
    {
        into.Clear();
        var canvases = CanvasList.InDrawOrder;
        for (var i = canvases.Count - 1; i >= 0; i--)
        {
            var canvas = canvases[i];
            if (!canvas.IsShown || canvas.RenderKind == CanvasKind.World) continue;
            ref readonly var state = ref canvas.Rectangle.Inherited;
            if (!state.HasRaycaster) continue;
            var camera = canvas.Camera;
            var graphics = canvas.Graphics;
            for (var k = graphics.Count - 1; k >= 0; k--)
                if (IsHit(graphics[k], pixel, camera)) into.Add(new UiHit(graphics[k], state.IsLocked));
        }
    }

    private static bool IsHit(Graphic graphic, Vector2 pixel, Camera? camera)
    {
        if (!graphic.IsHit || graphic.IsPendingDestroy) return false;
        ref readonly var state = ref graphic.Rectangle.Inherited;
        // The conversion has to precede Contains, which uses its local point; the mask is compared
        // with the pixel itself.
        return state.BlocksHits && graphic.Rectangle.ScreenPointToLocal(pixel, camera, out var local) &&
               graphic.Rectangle.Rect.Contains(local) && (state.Mask is null || state.Mask.WorldRect.Contains(pixel)) &&
               graphic.IsRaycastLocationValid(pixel, camera);
    }
}
