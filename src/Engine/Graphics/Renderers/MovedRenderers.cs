namespace Korvex.Engine.Graphics;

/// <summary>Renderers that have moved since the last frame. Each is updated once per frame, however often it moved.</summary>
internal sealed class MovedRenderers
{
    private static readonly HostValue<MovedRenderers> _current = new(static () => new MovedRenderers());

    private readonly List<MeshRenderer> _moved = [];

    public static MovedRenderers Current => _current.Value;

    public void Add(MeshRenderer renderer)
    {
        if (renderer.IsQueued) return;
        renderer.IsQueued = true;
        _moved.Add(renderer);
    }

    public void PlaceAll()
    {
        foreach (var renderer in _moved) renderer.UpdatePlacement();
        _moved.Clear();
    }
}
