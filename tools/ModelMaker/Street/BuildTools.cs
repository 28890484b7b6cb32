using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Street;

/// <summary>Models for the brushes and bulldozers: the fence they lay, their disc, and the subjects of their icons.</summary>
public static class BuildTools
{
    /// <summary>One piece of picket fence with both posts, along x and centred. The posts of adjoining sections coincide.</summary>
    public static void FenceSection(Workbench bench)
    {
        const float Half = Fences.PieceLength / 2;
        using (bench.Place(-Half, 0, 0, 90)) Fences.PicketPiece(bench);
        using (bench.Place(-Half, 0, 0)) Fences.PicketPost(bench);
        using (bench.Place(Half, 0, 0)) Fences.PicketPost(bench);
    }

    /// <summary>Radius 1; its shader draws the ring.</summary>
    public static void BrushDisc(Workbench bench) => bench.Disc(new(0, 0, 0), 1, 48, Color.White);

    /// <summary>The blade is at +z.</summary>
    public static void Bulldozer(Workbench bench)
    {
        var paint = bench.Paint.Accent;
        for (var side = -1; side <= 1; side += 2)
        {
            bench.Box(new(side * 1.05f, 0, -0.1f), new(0.9f, 1, 3.6f), Palette.Dark, 0.38f);
            for (var wheel = -1; wheel <= 1; wheel++) bench.Ball(new(side * 1.48f, 0.5f, wheel * 1.05f - 0.1f), new(0.1f, 0.3f, 0.3f), Palette.Stone);
            bench.Beam(new(side * 0.8f, 1.2f, 1.2f), new(side * 0.8f, 0.8f, 2.3f), 0.25f, 0.3f, Palette.Iron);
        }

        bench.Box(new(0, 0.6f, -0.1f), new(1.9f, 1.4f, 3.2f), paint, 0.2f);
        bench.Box(new(0, 1.9f, -0.8f), new(1.7f, 1.35f, 1.6f), paint, 0.1f);
        using (bench.MadeOf(Surface.Glass, 0, 0.9f))
        {
            bench.Box(new(0, 2.2f, -0.8f), new(1.76f, 0.8f, 1.15f), Palette.Glass, 0.02f);
            bench.Box(new(0, 2.2f, -0.8f), new(1.25f, 0.8f, 1.66f), Palette.Glass, 0.02f);
        }

        bench.Box(new(0, 3.2f, -0.8f), new(2.05f, 0.32f, 1.95f), Palette.Trim, 0.12f);
        bench.Box(new(0.45f, 1.9f, 0.9f), new(0.24f, 1, 0.24f), Palette.Dark);
        bench.Box(new(0, 0.1f, 2.35f), new(3.5f, 1.55f, 0.32f), Palette.Red, 0.1f);
        bench.Box(new(0, 0, 2.6f), new(3.5f, 0.3f, 0.6f), Palette.Stone, 0.1f);
    }

    /// <summary>A short piece of lane along z.</summary>
    public static void RoadSample(Workbench bench)
    {
        const float Length = 7.5f;
        bench.Box(new(0, 0, 0), new(3.4f, 0.3f, Length), "#77757D");
        for (var i = -1; i <= 1; i++) bench.Box(new(0, 0.3f, i * 2.5f), new(0.28f, 0.02f, 1.3f), Palette.Trim);
        for (var side = -1; side <= 1; side += 2) bench.Box(new(side * 2.05f, 0, 0), new(0.7f, 0.48f, Length), "#F3EADB");
    }
}
