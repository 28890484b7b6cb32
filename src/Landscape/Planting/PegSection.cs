using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;

namespace Korvex.Landscape;

/// <summary>A straight part of <see cref="PegsAndString"/>.</summary>
/// <param name="outward">The horizontal direction that leads away from the building site.</param>
internal sealed class PegSection(Vector3 from, Vector3 to, Vector3 outward)
{
    private const float PegSpacing = 6.5f;
    private const float PegWidth = 0.36f;
    private const float PegHeight = 1.5f;
    private const float StringWidth = 0.07f;
    private const float Sag = 0.3f;
    private const float ShortestString = 1.2f;
    private const int PiecesPerSpan = 4;

    private static readonly LandPaint _wood = new(LandMaterial.Matte, "#C79A6B");
    private static readonly LandPaint _string = new(LandMaterial.Matte, "#FBF4E6");

    private static readonly LandPaint[] _pennants =
        [new(LandMaterial.Blade, "#D2564A"), new(LandMaterial.Blade, "#FBF4E6"), new(LandMaterial.Blade, "#E2A33C")];

    private readonly Vector3 _forward = Vectors.Normalize((to - from) with { Y = 0f });
    private readonly int _spans = Math.Max((int)MathF.Round(Vector3.Distance(from, to) / PegSpacing), 1);
    private List<(Vector3 From, Vector3 To)> _runs = [];

    /// <summary>The parts of a straight line that are free, in steps of a quarter of a metre.</summary>
    public static IEnumerable<(Vector3 From, Vector3 To)> FindRuns(Vector3 from, Vector3 to, Func<Vector3, bool> isFree)
    {
        var steps = Math.Max((int)(Vector3.Distance(from, to) * 4f), 1);
        Vector3? start = null;
        for (var i = 0; i <= steps; i++)
        {
            var position = Vector3.Lerp(from, to, i / (float)steps);
            var isOpen = isFree(position);
            if (isOpen) start ??= position;
            if (start is not { } first || (isOpen && i < steps)) continue;
            yield return (first, position);
            start = null;
        }
    }

    /// <summary>Returns true if other parts are free than before.</summary>
    public bool FindGaps(OverhangingPlots plots)
    {
        var runs = FindRuns(from, to, position => !plots.Covers(position)).ToList();
        if (runs.SequenceEqual(_runs)) return false;
        _runs = runs;
        return true;
    }

    public void AddTo(MeshBuffer target)
    {
        foreach (var run in _runs) AddRun(target, run.From, run.To);
    }

    private void AddRun(MeshBuffer target, Vector3 start, Vector3 end)
    {
        if (_forward == Vector3.Zero || Vector3.Distance(start, end) < ShortestString) return;

        // The pegs stay where they are when a plot opens a gap; only one that would stand next to the gap is left out.
        List<Vector3> pegs = [start];
        for (var i = 1; i < _spans; i++)
        {
            var peg = Vector3.Lerp(from, to, i / (float)_spans);
            if (Vector3.Dot(peg - start, _forward) > ShortestString && Vector3.Dot(end - peg, _forward) > ShortestString) pegs.Add(peg);
        }

        pegs.Add(end);
        for (var i = 0; i < pegs.Count; i++)
        {
            pegs[i] = PlantedLand.OnGround(pegs[i]);
            target.AddPost(_wood, pegs[i], _forward, PegWidth, PegHeight);
            if (i > 0) AddString(target, pegs[i - 1], pegs[i]);
        }
    }

    private void AddString(MeshBuffer target, Vector3 start, Vector3 end)
    {
        var length = Vector3.Distance(start, end) / (Vector3.Distance(from, to) / _spans);
        var pieces = Math.Max((int)MathF.Round(length * PiecesPerSpan), 1);
        var sag = Sag * length * length;
        var (up, aside) = (Vectors.Up * StringWidth, outward * StringWidth);
        for (var i = 0; i < pieces; i++)
        {
            var (a, b) = (Knot(i), Knot(i + 1));
            target.AddFacet(_string, outward, a + up, b + up, b + aside - up, a + aside - up);
            target.AddFacet(_string, -outward, a + up, b + up, b - aside - up, a - aside - up);
            if (i == 0) continue;

            // Tilted outward, so that the building camera sees none of them edge-on: neither those in front nor those at the sides.
            var (left, far, tip) = (a - _forward * 0.45f, a + _forward * 0.45f, a - Vectors.Up * 0.78f + outward * 0.38f);
            var paint = _pennants[(i - 1) % _pennants.Length];
            target.AddFacet(paint, outward, left, far, tip);
            target.AddFacet(paint, -outward, left, far, tip);
        }

        Vector3 Knot(int index)
        {
            var fraction = index / (float)pieces;
            return Vector3.Lerp(start, end, fraction) + Vectors.Up * (PegHeight - 0.2f - sag * 4f * fraction * (1f - fraction));
        }
    }
}
