using System.Numerics;
using Korvex.Engine.Graphics;
using Korvex.Engine.Terrain;

namespace Korvex.Engine.Splines;

/// <summary>
/// Renders bands along its object's <see cref="SplineLine"/>, for example a road. The mesh is rebuilt at most once per frame and
/// reuses the same renderer.
/// </summary>
public sealed class SplineRibbon : Component
{
    private static readonly HostValue<List<SplineRibbon>> _outdated = new(static () => []);

    private readonly Mesh _mesh = new() { Name = "Ribbon" };
    [Authored] private RibbonBand[] _bands = [];
    private Spline? _line;
    private MeshRenderer? _renderer;
    private bool _isQueued;

    public IReadOnlyList<RibbonBand> Bands
    {
        get => _bands;
        set
        {
            _bands = [.. value];
            MarkOutdated();
        }
    }

    /// <summary>
    /// Set when other meshes continue both ends. The ends then overlap them slightly, so that no crack shows, and the texture
    /// repeats a whole number of times.
    /// </summary>
    public bool IsJoined
    {
        get;
        set
        {
            field = value;
            MarkOutdated();
        }
    }

    /// <summary>Rebuilds the ribbons that changed in this frame.</summary>
    internal static void BuildOutdated()
    {
        foreach (var ribbon in _outdated.Value)
        {
            ribbon._isQueued = false;
            if (!ribbon.IsDestroyed) ribbon.Build();
        }

        _outdated.Value.Clear();
    }

    protected override void OnCreated()
    {
        _line = GetComponent<SplineLine>()?.Spline;
        if (_line == null)
        {
            EngineLog.Error("A ribbon needs a spline on its object.", this);
            return;
        }

        _line.Changed += OnLineChanged;
        _renderer = GetComponent<MeshRenderer>() ?? Owner.AddComponent<MeshRenderer>();
    }

    // The terrain may have changed while the ribbon was disabled.
    protected override void OnEnabled() => MarkOutdated();

    protected override void OnDestroyed()
    {
        if (_line != null) _line.Changed -= OnLineChanged;
        Destroy(_mesh);
    }

    private void Build()
    {
        var toWorld = Transform.ToWorld;
        var heightAt = toWorld.IsIdentity ? Ground.HeightAt : LocalGround(toWorld);
        RibbonMesh.Build(_mesh, _line!, _bands, heightAt, IsJoined, keepsSpareRows: _renderer!.IsMoving);
        _renderer.Mesh = _mesh;
    }

    private static Func<Vector3, float> LocalGround(Matrix4x4 toWorld) =>
        point => Ground.HeightAt(Vector3.Transform(point, toWorld)) - toWorld.Translation.Y;

    private void OnLineChanged(Spline _) => MarkOutdated();

    private void MarkOutdated()
    {
        if (_isQueued || _line == null) return;
        _isQueued = true;
        _outdated.Value.Add(this);
    }
}
