/*
 * Draws an arched footpath, reserves the land in and just behind it, and sets out the fairground
 * there before the planting. TryDrawRoads must run first, since the later steps measure from the
 * _halfWidth it corrects.
 */
namespace Korvex.HousePlayer.Quarters;

/// <summary>A fairground inside a ring of blossom. In the foreground it opens the view of the main street.</summary>
internal sealed class Park(Town town, Ground ground) : Quarter(town, ground)
{
    private const float Squareness = 2.3f;

    private float _halfWidth = Math.Clamp(ground.HalfWidth - 10, 17, 24);

    private float Rise => Math.Clamp(Ground.Depth - 17, 23, 26);

    public override bool TryDrawRoads()
    {
        var isDrawn = TryDraw("Footpath", shift => Ground.ArchStroke(_halfWidth + shift, Rise, Squareness), out var shift);
        _halfWidth += shift;
        return isDrawn;
    }

    public override void Build()
    {
        // PlaceAround, Pave and TryPlace ignore clearings, so this keeps houses out without
        // stopping the park's own features.
        Sites.ReserveClearing(Ground.InsideArch(_halfWidth + 2, Rise + 11, Squareness));
        Sites.PlaceAround("Carousel", Ground.At(-7, Rise - 9));
        Sites.PlaceAround(Town.Random.Next(2) == 0 ? "Bandstand" : "Kiosk", Ground.At(8, Rise - 9));
        Pave("lfb.bfl");
        Sites.TryPlace("DuckPond", Ground.At(0, 13));
        string[] sights = ["Playground", "CafeTable", "FlowerStall", "CafeTable", "FlowerBed"];
        var rim = Ground.Arch(_halfWidth + 4, Rise + 4, Squareness);
        // Points 14 to 26 of the 41 centre on the head of the arch, which lies on the clearing,
        // hence onClearing.
        for (var i = 0; i < sights.Length; i++) Sites.PlaceNear(sights[i], rim[14 + i * 3], range: 3, onClearing: true);
    }

    public override void Plant()
    {
        var rim = Ground.Arch(_halfWidth + 5, Rise + 5, Squareness);
        // Mirrored pairs, such as 3 and 37, that leave the head free for the sights.
        foreach (var i in (int[])[3, 6, 9, 12, 28, 31, 34, 37]) Town.Gardener.PlantOne("Blossom", rim[i]);
        foreach (var along in (float[])[-13, -6, 6, 13]) Town.Gardener.Dab("Flowers", Ground.At(along, 12), 7, static _ => true);
    }
}
