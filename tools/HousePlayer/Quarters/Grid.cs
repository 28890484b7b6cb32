/*
 * Lays out parallel lanes 33 m apart and a back lane across their ends, built only if each passes
 * the trial in TryDrawAll.
 */
using System.Numerics;

namespace Korvex.HousePlayer.Quarters;

/// <summary>Straight lanes off the main street, joined by a back lane.</summary>
internal sealed class Grid(Town town, Ground ground) : Quarter(town, ground)
{
    private const float Spacing = 33;

    public override bool TryDrawRoads()
    {
        // A half width of 50 gives 3 lanes, at -33, 0 and 33 m from the middle.
        var lanes = Math.Max(2, (int)(Ground.HalfWidth * 2 / Spacing));
        var reach = (lanes - 1) * Spacing / 2;
        // The lanes share this one Y, so they end on the back lane even where the street bends.
        var back = Ground.At(0, Ground.Depth > 49 ? 33.5f : Math.Clamp(Ground.Depth - RowDepth, 22, 24)).Y;
        return TryDrawAll(
            "Lane",
            [
                shift => [Ground.At(-reach - 18 + MathF.Abs(shift), 0) with { Y = back }, Ground.At(reach + 18 - MathF.Abs(shift), 0) with { Y = back }],
                .. Enumerable.Range(0, lanes).Select(i => LaneAt(i * Spacing - reach)),
            ]);

        Func<float, Vector2[]> LaneAt(float along) => shift => [Ground.At(along + shift, 0), Ground.At(along + shift, 0) with { Y = back }];
    }
}
