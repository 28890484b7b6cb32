/*
 * Draws one lane from the street to 8 to 13 m short of the quarter's depth, curving towards the
 * middle of the land.
 */
using System.Numerics;

namespace Korvex.HousePlayer.Quarters;

/// <summary>A cul-de-sac whose curvature grows with the town's care.</summary>
internal sealed class Close(Town town, Ground ground) : Quarter(town, ground)
{
    public override bool TryDrawRoads()
    {
        var length = Ground.Depth - Town.Between(8, 13);
        var towardsMiddle = Ground.At(0, 0).X < Land.Extents.Center.X ? 1 : -1;
        var bend = towardsMiddle * Town.Between(5, 12) * Town.Care;
        return TryDraw("Lane", shift => [.. Enumerable.Range(0, 11).Select(i => PointAt(shift, i / 10f))], out _);

        // A bend of 10 starts the lane 3 m to one side and ends it 7 m to the other.
        Vector2 PointAt(float shift, float share) => Ground.At(shift + bend * (share * share - 0.3f), (length - MathF.Abs(shift) / 2) * share);
    }
}
