/*
 * Draws a track and keeps its accepted shift in _track, from which Build and Plant measure the
 * barn, beds, fences and fruit trees, so TryDrawRoads must run before them.
 */
namespace Korvex.HousePlayer.Quarters;

/// <summary>A track to a barn, with vegetable beds on one side and rows of fruit trees on the other.</summary>
internal sealed class Farm(Town town, Ground ground) : Quarter(town, ground)
{
    private float _track;

    public override bool TryDrawRoads() => TryDraw("Footpath", shift => [Ground.At(shift, 0), Ground.At(shift, Ground.Depth - 7)], out _track);

    public override void Build()
    {
        var yard = Ground.Depth - 11;
        Sites.PlaceNear("Barn", Ground.At(_track - 8, yard));
        Sites.PlaceAround(Town.Care > 0.6f ? "Windmill" : "Silos", Ground.At(_track + 16, yard));
        if (Town.Care > 0.5f) Sites.PlaceNear("ThatchedCottage", Ground.At(_track - 8, yard - 13), range: 6);
        // Care of 0 tries one bed, 0.5 a block of 2 by 2 and 1 a block of 3 by 3.
        for (var row = 0; row < 1 + Town.Care * 2; row++)
        {
            for (var column = 0; column < 1 + Town.Care * 2; column++)
                Sites.TryPlace("VegetablePatch", Ground.At(_track + (column + 1) * TileStep, 11 + row * TileStep));
        }

        // Reserved last, because PlaceNear refuses plots on a clearing and could then find no
        // place for the barn or cottage.
        Sites.ReserveClearing(position =>
            Ground.Contains(position) && Ground.ToLocal(position) is var local && MathF.Abs(local.X - _track) < 21 && local.Y < yard);
    }

    public override void Plant()
    {
        if (Town.Care > 0.5f)
        {
            foreach (var side in (int[])[-1, 1]) Town.Builder.Fence(Ground.At(_track + side * 5, 7.5f), Ground.At(_track + side * 20, 7.5f));
        }

        // With a depth of 46 and care of 0.5 the limit is 27, which gives rows at 11, 17 and 23.
        for (var away = 11f; away < 12 + (Ground.Depth - 16) * Town.Care; away += 6)
        {
            foreach (var along in (float[])[-6, -12, -18, 19]) Town.Gardener.PlantOne("Orchard", Ground.At(_track + along, away));
        }
    }
}
