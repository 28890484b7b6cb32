namespace Korvex.Engine.Ui;

/// <summary>The graphics whose mesh must be built again before the frame is drawn.</summary>
internal static class MeshQueue
{
    private const int MostAtlases = 4;

    private static readonly HostValue<List<Graphic>> _dirty = new(static () => []);

    public static void Add(Graphic graphic) => _dirty.Value.Add(graphic);

    public static void BuildAll()
    {
        ScaledGraphics.Follow();
        MarkOutdated();
        BuildDirty();
        for (var i = 0; i < MostAtlases && UiAtlas.Current.RestartIfFull(); i++)
        {
            MarkOutdated();
            BuildDirty();
        }
    }

    /// <summary>Letters and drawings are made for the pixels of the window, and lie where the atlas put them.</summary>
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
        for (var i = 0; i < dirty.Count; i++)
        {
            var graphic = dirty[i];
            if (!graphic.NeedsRebuild) continue;
            if (graphic is not { IsRunning: true, IsDoomed: false })
            {
                graphic.Forget();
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
