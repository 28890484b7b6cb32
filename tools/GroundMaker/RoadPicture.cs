using SkiaSharp;

namespace Korvex.GroundMaker;

/// <summary>
/// The bands of which all roads are made, side by side, each an eighth of the picture wide. Along the road the picture
/// covers 10.4 m and repeats.
/// </summary>
internal static class RoadPicture
{
    private const int Size = 1024;
    private const int Band = Size / 8;
    private const float Metre = Size / 10.4f;

    private static readonly SKColor _asphalt = SKColor.Parse("#77757D");
    private static readonly SKColor _kerb = SKColor.Parse("#F3EADB");
    private static readonly SKColor _paint = SKColor.Parse("#FBF6EA");
    private static readonly SKColor _paving = SKColor.Parse("#E2D2BC");

    public static void Write(string folder)
    {
        using var bitmap = new SKBitmap(Size, Size, SKColorType.Rgba8888, SKAlphaType.Opaque);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(_asphalt);

        // Band 0 is the asphalt's edge: its right rim is the kerb. Band 1 is plain asphalt.
        Fill(canvas, 0, 0.73f, 1f, 0f, Size, _kerb);
        Fill(canvas, 0, 0.70f, 0.73f, 0f, Size, SKColor.Parse("#6B6971"));

        // Bands 2 and 3 are painted lines, the second with gaps as long as its dashes.
        Fill(canvas, 2, 0f, 1f, 0f, Size, _paint);
        for (var dash = 0; dash < 2; dash++)
            Fill(canvas, 3, 0f, 1f, dash * 5.2f * Metre, 2.6f * Metre, _paint);

        Fill(canvas, 4, 0f, 1f, 0f, Size, SKColor.Parse("#7AA653"));
        Fill(canvas, 5, 0f, 1f, 0f, Size, SKColor.Parse("#90BB68"));

        // Band 6 is paved with slabs.
        Fill(canvas, 6, 0f, 1f, 0f, Size, _paving);
        for (var joint = 0; joint < 8; joint++)
            Fill(canvas, 6, 0f, 1f, joint * Size / 8f, 0.05f * Metre, SKColor.Parse("#D0BEA6"));
        Fill(canvas, 6, 0.49f, 0.51f, 0f, Size, SKColor.Parse("#D0BEA6"));

        using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(Path.Combine(folder, "RoadBands.png"), data.ToArray());
        Console.WriteLine($"RoadBands: {data.Size / 1024} KB");
    }

    private static void Fill(SKCanvas canvas, int band, float from, float to, float top, float height, SKColor color)
    {
        using var paint = new SKPaint { Color = color };
        canvas.DrawRect(new SKRect((band + from) * Band, top, (band + to) * Band, top + height), paint);
    }
}
