using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Splines;

namespace Korvex.Landscape;

/// <summary>
/// Marks its object's closed <see cref="SplineLine"/> as a building site, with pegs and a string of pennants. Gaps are left for
/// the land's streets and trodden paths.
/// </summary>
public sealed class PegsAndString : Component
{
    private const float PegSpacing = 6.5f;
    private const float PegWidth = 0.36f;
    private const float PegHeight = 1.5f;
    private const float StringWidth = 0.07f;
    private const float Sag = 0.3f;
    private const int Pieces = 4;

    private static readonly LandPaint _wood = new(LandMaterial.Matte, "#C79A6B");
    private static readonly LandPaint _string = new(LandMaterial.Matte, "#FBF4E6");

    private static readonly LandPaint[] _pennants =
        [new(LandMaterial.Blade, "#D2564A"), new(LandMaterial.Blade, "#FBF4E6"), new(LandMaterial.Blade, "#E2A33C")];

    private Spline? _line;
    private Mesh? _mesh;
    private bool _isOutdated;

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
        if (!_isOutdated || _line == null) return;
        _isOutdated = false;
        var old = _mesh;
        _mesh = Build(_line, Find.First<LandModel>()?.Shape);
        (GetComponent<MeshRenderer>() ?? Owner.AddComponent<MeshRenderer>()).Mesh = _mesh;
        Destroy(old);
    }

    protected override void OnDestroyed()
    {
        if (_line != null) _line.Changed -= OnLineChanged;
        Destroy(_mesh);
    }

    private static Mesh Build(Spline line, LandShape? land)
    {
        var target = new MeshBuffer();
        for (var corner = 0; corner < line.Count; corner++)
        {
            foreach (var (from, to) in RunsBesideStreets(line[corner], line[(corner + 1) % line.Count], land))
                AddRun(target, from, to);
        }

        return target.ToMesh("Pegs");
    }

    private static IEnumerable<(Vector3 From, Vector3 To)> RunsBesideStreets(Vector3 from, Vector3 to, LandShape? land)
    {
        var steps = Math.Max((int)(Vector3.Distance(from, to) * 4f), 1);
        Vector3? start = null;
        for (var i = 0; i <= steps; i++)
        {
            var position = Vector3.Lerp(from, to, i / (float)steps);
            var isFree = land == null || (land.ToStreet(position) > StreetSection.Pavement + 0.7f && land.WearAt(position) == 0f);
            if (isFree) start ??= position;
            if (start is not { } first || (isFree && i < steps)) continue;
            yield return (first, position);
            start = null;
        }
    }

    private static void AddRun(MeshBuffer target, Vector3 from, Vector3 to)
    {
        var forward = Vectors.Normalize((to - from) with { Y = 0f });
        if (forward == Vector3.Zero) return;
        var count = Math.Max((int)MathF.Round(Vector3.Distance(from, to) / PegSpacing), 1);
        for (var i = 0; i <= count; i++)
        {
            var peg = PlantedLand.OnGround(Vector3.Lerp(from, to, i / (float)count));
            target.AddPost(_wood, peg, forward, PegWidth, PegHeight);
            if (i < count) AddString(target, peg, PlantedLand.OnGround(Vector3.Lerp(from, to, (i + 1f) / count)), forward);
        }
    }

    private static void AddString(MeshBuffer target, Vector3 from, Vector3 to, Vector3 forward)
    {
        var right = Vector3.Cross(Vectors.Up, forward);
        var (up, aside) = (Vectors.Up * StringWidth, right * StringWidth);
        for (var i = 0; i < Pieces; i++)
        {
            var (a, b) = (Knot(i), Knot(i + 1));
            target.AddFacet(_string, right, a + up, b + up, b + aside - up, a + aside - up);
            target.AddFacet(_string, -right, a + up, b + up, b - aside - up, a - aside - up);
            if (i == 0) continue;

            // Upright, or the building camera would see those on one side of the land edge-on.
            var (left, end, tip) = (a - forward * 0.45f, a + forward * 0.45f, a - Vectors.Up * 0.85f);
            target.AddFacet(_pennants[i - 1], right, left, end, tip);
            target.AddFacet(_pennants[i - 1], -right, left, end, tip);
        }

        Vector3 Knot(int index)
        {
            var fraction = index / (float)Pieces;
            return Vector3.Lerp(from, to, fraction) + Vectors.Up * (PegHeight - 0.2f - Sag * 4f * fraction * (1f - fraction));
        }
    }

    private void OnLineChanged(Spline _) => _isOutdated = true;
}
