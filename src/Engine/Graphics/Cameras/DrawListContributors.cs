namespace Korvex.Engine.Graphics;

/// <summary>Adds per-frame geometry, such as particles and trails, to every camera's draw list.</summary>
public interface IDrawListContributor
{
    void AddTo(CameraView view);
}

/// <summary>The registered <see cref="IDrawListContributor"/> instances.</summary>
public sealed class DrawListContributors
{
    private static readonly HostValue<DrawListContributors> _current = new(static () => new DrawListContributors());

    private readonly List<IDrawListContributor> _extras = [];

    public static DrawListContributors Current => _current.Value;

    public void Add(IDrawListContributor extra) => _extras.Add(extra);

    public void Remove(IDrawListContributor extra) => _extras.Remove(extra);

    internal void Collect(CameraView view)
    {
        foreach (var extra in _extras) extra.AddTo(view);
    }
}
