using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Splines;

namespace Korvex.Landscape;

/// <summary>
/// Marks its object's closed <see cref="SplineLine"/> as a building site, with pegs and a string of pennants. Gaps are left for
/// the land's streets and trodden paths, and for plots that reach over the line.
/// </summary>
public sealed class PegsAndString : Component
{
    private readonly List<PegSection> _sections = [];
    private Spline? _line;
    private Mesh? _mesh;
    private bool _isOutdated;
    private int _plotsVersion;

    protected override void OnCreated()
    {
        _line = GetComponent<SplineLine>()?.Spline;
        if (_line == null) EngineLog.Error("Pegs need a spline on their object.", this);
        else _line.Changed += OnLineChanged;
    }

    // The ground may have changed while the pegs were hidden.
    protected override void OnEnabled() => _isOutdated = true;

    protected override void OnUpdate()
    {
        var plots = OverhangingPlots.Current;
        if (_line == null || (!_isOutdated && _plotsVersion == plots.Version)) return;
        if (_isOutdated) PlaceSections(_line, Find.First<LandModel>()?.Shape);
        var hasChanged = _isOutdated;
        foreach (var section in _sections) hasChanged |= section.FindGaps(plots);
        if (hasChanged) BuildMesh();
        (_isOutdated, _plotsVersion) = (false, plots.Version);
    }

    protected override void OnDestroyed()
    {
        if (_line != null) _line.Changed -= OnLineChanged;
        Destroy(_mesh);
    }

    private void PlaceSections(Spline line, LandShape? land)
    {
        _sections.Clear();
        for (var corner = 0; corner < line.Count; corner++)
        {
            var (start, end) = (line[corner], line[(corner + 1) % line.Count]);
            var outward = Vectors.Normalize(Vector3.Cross(Vectors.Up, end - start));
            if (line.Contains((start + end) / 2f + outward * 0.1f)) outward = -outward;
            foreach (var (from, to) in RunsBesideStreetsAndPaths(start, end, land)) _sections.Add(new PegSection(from, to, outward));
        }
    }

    // With a mesh for each section, the cached image would take 0.15 s longer to open the building view.
    private void BuildMesh()
    {
        var target = new MeshBuffer();
        foreach (var section in _sections) section.AddTo(target);
        var old = _mesh;
        _mesh = target.ToMesh("Pegs");
        (GetComponent<MeshRenderer>() ?? Owner.AddComponent<MeshRenderer>()).Mesh = _mesh;
        Destroy(old);
    }

    private static IEnumerable<(Vector3 From, Vector3 To)> RunsBesideStreetsAndPaths(Vector3 from, Vector3 to, LandShape? land) => PegSection.FindRuns(
        from, to, position => land == null || (land.ToStreet(position) > StreetSection.Pavement + 0.7f && land.WearAt(position) == 0f));

    private void OnLineChanged(Spline _) => _isOutdated = true;
}
