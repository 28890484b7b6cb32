namespace Korvex.Engine;

/// <summary>The graphics whose mesh must be built again before the frame is drawn.</summary>
internal static class MeshQueue
{
    private static readonly HostValue<List<Graphic>> _dirty = new(static () => []);

    public static void Add(Graphic graphic) => _dirty.Value.Add(graphic);

    public static void BuildAll()
    {
        var dirty = _dirty.Value;
        for (var i = 0; i < dirty.Count; i++)
        {
            var graphic = dirty[i];
            if (graphic is { IsRunning: true, IsDoomed: false })
            {
                try
                {
                    graphic.Rebuild();
                }
                catch (Exception exception)
                {
                    EngineLog.Exception(exception, graphic);
                }
            }
            else graphic.Forget();
        }

        dirty.Clear();
    }
}
