/*
 * Draws two side paths and one across their far ends, fills the space between with stalls, and
 * puts a landmark, terraces, a cafe and a bakery around it. The order in Build matters, as each
 * placement needs land that is still free.
 */
using System.Numerics;

namespace Korvex.HousePlayer.Quarters;

/// <summary>A market place between three footpaths, with a landmark and a row of terraces at its head.</summary>
internal sealed class Square(Town town, Ground ground) : Quarter(town, ground)
{
    private const float HalfWidth = 16.5f;

    /// <summary>How far the path at the head runs on past the square.</summary>
    private const float Overrun = 15;

    private float Rise => Ground.Depth >= 45 ? 24 : 20;

    /// <summary>
    /// Each path finds its own shift: a positive one moves a side path outwards, while the head
    /// path loses the shift's size at both ends.
    /// </summary>
    public override bool TryDrawRoads() => TryDrawAll(
        "Footpath",
        shift => [Ground.At(-HalfWidth - Overrun + MathF.Abs(shift), Rise), Ground.At(HalfWidth + Overrun - MathF.Abs(shift), Rise)],
        shift => [Ground.At(-HalfWidth - shift, 0), Ground.At(-HalfWidth - shift, Rise)],
        shift => [Ground.At(HalfWidth + shift, 0), Ground.At(HalfWidth + shift, Rise)]);

    public override void Build()
    {
        Sites.ReserveClearing(IsInside);
        // Stops at the first kind that finds room, trying the style's own before the two
        // fallbacks, and runs before the terraces can fill the head.
        _ = Town.Style.Landmarks.Append("TownHall").Append("MarketHall").Any(kind => Sites.PlaceNear(kind, Ground.At(0, Rise + 10), range: 7));
        // Seven columns of 4.15 m take about 29 m of the square's 33, and a dot leaves a gap.
        if (Town.Random.Next(2) == 0) Pave("lmnbccl", "nmbObcc", "mnfSfcc", "lbf.fbl");
        else Pave("lccfmnl", "ccbObnm", "cclflmn", "fbfSfbf");
        Sites.Line(Town.Style.Terraces, plot => Ground.ToLocal(plot.Centre) is var local && local.Y > Rise && MathF.Abs(local.X) < HalfWidth + Overrun);
        Sites.PlaceNear("Cafe", Ground.At(HalfWidth + 8, 11), range: 5);
        Sites.PlaceNear("Bakery", Ground.At(-HalfWidth - 8, 11), range: 5);
    }

    private bool IsInside(Vector2 position) => Ground.ToLocal(position) is { Y: > 0 } local && local.Y < Rise && MathF.Abs(local.X) < HalfWidth;
}
