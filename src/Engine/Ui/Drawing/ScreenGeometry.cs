/*
 * Merges two ordered sequences, the canvases and the registered IBetweenCanvases, into one list
 * for drawing. An entry stays registered from Add until Remove. Collect sorts the entries, walks
 * the canvases and slips each entry in before the first shown screen canvas with a higher key,
 * rebuilding its mesh on the way.
 */
namespace Korvex.Engine.Ui;

/// <summary>Collects the screen-space UI drawn over the cameras: canvases and the geometry sorted between them.</summary>
public sealed class ScreenGeometry
{
    private static readonly HostValue<ScreenGeometry> _current = new(static () => new ScreenGeometry());
    private static readonly Comparison<Between> _lowestFirst = static (a, b) => a.CompareTo(b.Place);

    private readonly List<Between> _between = [];
    private readonly List<CanvasGeometry> _collected = [];

    public static ScreenGeometry Current => _current.Value;

    /// <summary>
    /// Duplicates are not rejected: an object added twice is drawn twice, and one Remove drops both
    /// entries.
    /// </summary>
    public void Add(IBetweenCanvases drawn) => _between.Add(new Between(drawn));

    public void Remove(IBetweenCanvases drawn)
    {
        for (var i = _between.Count - 1; i >= 0; i--)
            if (ReferenceEquals(_between[i].Drawn, drawn)) _between.RemoveAt(i);
    }

    /// <summary>Returns up-to-date geometry, back to front. The list is reused by the next call.</summary>
    public IReadOnlyList<CanvasGeometry> Collect()
    {
        _collected.Clear();
        // Place reads layer and order live, so the order is renewed on each call.
        if (_between.Count > 1) _between.Sort(_lowestFirst);
        var (canvases, next) = (CanvasList.InDrawOrder, 0);
        for (var i = 0; i < canvases.Count; i++)
        {
            var canvas = canvases[i];
            if (canvas.RenderKind == CanvasKind.World || !canvas.IsShown) continue;
            while (next < _between.Count && _between[next].CompareTo(new SortKey(canvas)) < 0) _collected.Add(_between[next++].Update());
            // On equal keys the canvas goes first: entries 1 and 3 with canvases 2 and 3 give
            // entry 1, canvas 2, canvas 3, entry 3.
            _collected.Add(canvas.Geometry);
        }

        while (next < _between.Count) _collected.Add(_between[next++].Update());
        return _collected;
    }

    private sealed class Between(IBetweenCanvases drawn)
    {
        private readonly UiMesh _mesh = new();
        private readonly CanvasGeometry _geometry = new();

        public IBetweenCanvases Drawn => drawn;

        public SortKey Place => new(SortingLayers.IndexOf(drawn.SortingLayer), drawn.SortingOrder, drawn.Owner);

        public int CompareTo(in SortKey other) => Place.CompareTo(other);

        public CanvasGeometry Update()
        {
            // AddTo expects an empty mesh. Show then raises Version even if the triangles are
            // unchanged.
            _mesh.Clear();
            drawn.AddTo(_mesh);
            _geometry.Show(_mesh, drawn.Material, drawn.MainTexture);
            return _geometry;
        }
    }
}
