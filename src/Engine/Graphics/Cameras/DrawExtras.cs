namespace Korvex.Engine.Graphics;

/// <summary>Adds per-frame geometry, such as particles and trails, to every camera's draw list.</summary>
public interface IDrawsExtra
{
    void AddTo(CameraView view);
}

/// <summary>The registered <see cref="IDrawsExtra"/> instances.</summary>
public sealed class DrawExtras
{
    private static readonly HostValue<DrawExtras> _current = new(static () => new DrawExtras());

    private readonly List<IDrawsExtra> _extras = [];

    public static DrawExtras Current => _current.Value;

    public void Add(IDrawsExtra extra) => _extras.Add(extra);

    public void Remove(IDrawsExtra extra) => _extras.Remove(extra);

    internal void Collect(CameraView view)
    {
        foreach (var extra in _extras) extra.AddTo(view);
    }
}
