using SkiaSharp;

namespace Korvex.GroundMaker;

/// <summary>
/// Paints the textures of roads and paths: eight bands side by side, as RoadAtlas.asset lists them. Along the road a texture
/// covers 5.2 m and repeats. Surfaces that the land continues at its rim have the colours of its palette.
/// </summary>
internal static class RoadAtlases
{
    private const int Size = 512;
    private const int BandWidth = Size / 8;
    private const float Metre = Size / 5.2f;

    private enum Band
    {
        AsphaltSide,
        AsphaltCenter,
        SolidStripe,
        DashedStripe,
        DarkGrass,
        BrightGrass,
        Sidewalk,
        Kerb,
    }

    public static void Write(string folder)
    {
        Write(Path.Combine(folder, "RoadBands.png"), surface: "#77757D", gutter: "#6C6A73");
        Write(Path.Combine(folder, "PathBands.png"), surface: "#C7AB88", gutter: "#BFA27E");
    }

    private static void Write(string path, string surface, string gutter)
    {
        const string paint = "#FBF6EA";
        using var bitmap = new SKBitmap(Size, Size, SKColorType.Rgba8888, SKAlphaType.Opaque);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColor.Parse(surface));

        // The road's edge is on the left of this band; the kerb covers most of the darker part.
        using (var shade = new SKPaint())
        {
            shade.Shader = SKShader.CreateLinearGradient(
                new SKPoint(0.36f * BandWidth, 0), new SKPoint(0.56f * BandWidth, 0), [SKColor.Parse(gutter), SKColor.Parse(surface)], SKShaderTileMode.Clamp);
            canvas.DrawRect(0, 0, BandWidth, Size, shade);
        }

        // Dashes and joints avoid the texture's ends, where strips and junctions meet.
        Fill(canvas, Band.SolidStripe, paint);
        Fill(canvas, Band.DashedStripe, paint, 1.3f * Metre, 2.6f * Metre);
        Fill(canvas, Band.DarkGrass, "#7AA653");
        Fill(canvas, Band.BrightGrass, "#90BB68");
        Fill(canvas, Band.Sidewalk, "#DCCAB2");
        Fill(canvas, Band.Kerb, "#F3EADB");
        for (var joint = 0; joint < 4; joint++) Fill(canvas, Band.Sidewalk, "#C9B69C", (joint + 0.5f) * Size / 4, 0.06f * Metre);

        using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(path, data.ToArray());
        Console.WriteLine($"{Path.GetFileName(path)}: {data.Size / 1024} KB");
    }

    private static void Fill(SKCanvas canvas, Band band, string color, float top = 0, float height = Size)
    {
        using var paint = new SKPaint { Color = SKColor.Parse(color) };
        canvas.DrawRect((int)band * BandWidth, top, BandWidth, height, paint);
    }
}
