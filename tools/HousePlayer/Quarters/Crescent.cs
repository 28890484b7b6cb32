/*
 * Draws an arched lane, then fills it by care: a clearing at any level, a bandstand or carousel
 * from 0.45, paving from 0.7, and north of the street a landmark and terraces behind the lane.
 * TryDrawRoads comes first, because Build and Plant measure from the _halfWidth it corrects by the
 * accepted shift.
 */
namespace Korvex.HousePlayer.Quarters;

/// <summary>A curved lane around a green. Behind the main street it is lined with terraces.</summary>
internal sealed class Crescent(Town town, Ground ground) : Quarter(town, ground)
{
    private const float Squareness = 2.2f;

    private float _halfWidth = Math.Clamp(ground.HalfWidth - 12, 21, 34);

    private float Rise => Math.Clamp(Ground.Depth - RowDepth, 20, 30);

    public override bool TryDrawRoads()
    {
        var isDrawn = TryDraw("Lane", shift => Ground.ArchStroke(_halfWidth + shift, Rise, Squareness), out var shift);
        _halfWidth += shift;
        return isDrawn;
    }

    public override void Build()
    {
        Sites.ReserveClearing(Ground.InsideArch(_halfWidth, Rise, Squareness));
        if (Town.Care < 0.45f) return;

        Sites.PlaceAround(Ground.IsNorth ? "Bandstand" : "Carousel", Ground.At(0, Rise - 8));
        if (Town.Care < 0.7f) return;

        Pave("lfb.O.bfl");
        if (!Ground.IsNorth) return;

        // Any stops at the first kind that finds room, so at most one landmark is placed here.
        _ = Town.Style.Landmarks.Any(kind => Sites.PlaceNear(kind, Ground.At(0, Rise + 11), range: 7));
        Sites.Line(Town.Style.Terraces, plot => Ground.ToLocal(plot.Centre).Y > 16 && Ground.InsideArch(_halfWidth + 13, Rise + 13, Squareness)(plot.Centre));
    }

    public override void Plant()
    {
        if (Town.Care < 0.3f) return;
        foreach (var side in (int[])[-1, 1])
        {
            // A half width of 34 gives trees at 9, 15 and 21 m, one of 21 just the tree at 9.
            for (var along = 9f; along < _halfWidth - 7; along += 6) Town.Gardener.PlantOne("Blossom", Ground.At(side * along, Rise * 0.72f - along * 0.25f));
            Town.Gardener.Dab("Flowers", Ground.At(side * 8, 11), (int)(Town.Care * 8), static _ => true);
        }
    }
}
