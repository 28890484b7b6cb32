/*
 * Gathers graphics with stale meshes and rebuilds them together in BuildAll.
 * Graphic.MarkVerticesDirty adds a graphic when its queued flag is unset; Rebuild and
 * CancelRebuild clear that flag. Settled scales and outdated canvases add their graphics before
 * the list is drained.
 */
namespace Korvex.Engine.Ui;

/// <summary>The graphics whose mesh must be rebuilt before the frame is drawn.</summary>
internal static class MeshQueue
{
    private const int MaxAtlasResets = 4;

    private static readonly HostValue<List<Graphic>> _dirty = new(static () => []);

    public static void Add(Graphic graphic) => _dirty.Value.Add(graphic);

    public static void BuildAll()
    {
        ScaledGraphics.Follow();
        MarkOutdated();
        BuildDirty();
        // A reset atlas outdates meshes just built, so they are marked and built again, within a
        // limit.
        for (var i = 0; i < MaxAtlasResets && UiAtlas.Current.ResetIfFull(); i++)
        {
            MarkOutdated();
            BuildDirty();
        }
    }

    /// <summary>Marks all graphics of a canvas dirty when its pixel scale or the atlas has changed.</summary>
    private static void MarkOutdated()
    {
        var canvases = CanvasList.InDrawOrder;
        for (var i = 0; i < canvases.Count; i++)
        {
            if (!canvases[i].IsOutdated()) continue;
            var graphics = canvases[i].Graphics;
            for (var g = 0; g < graphics.Count; g++) graphics[g].MarkVerticesDirty();
        }
    }

    private static void BuildDirty()
    {
        var dirty = _dirty.Value;
        // Count is read anew each pass, so graphics queued during a rebuild are still built here.
        for (var i = 0; i < dirty.Count; i++)
        {
            var graphic = dirty[i];
            // A direct Rebuild call may already have cleared the flag.
            if (!graphic.NeedsRebuild) continue;
            if (graphic is not { IsRunning: true, IsPendingDestroy: false })
            {
                graphic.CancelRebuild();
                continue;
            }

            try
            {
                graphic.Rebuild();
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, graphic);
            }
        }

        dirty.Clear();
    }
}
