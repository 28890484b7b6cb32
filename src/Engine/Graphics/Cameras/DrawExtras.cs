namespace Korvex.Engine.Graphics;

/// <summary>Adds to every camera's list what does not stand still in the world, such as particles and ribbons.</summary>
public interface IDrawsExtra
{
    void AddTo(CameraView view);
}

/// <summary>Those who add something to the cameras' lists.</summary>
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
