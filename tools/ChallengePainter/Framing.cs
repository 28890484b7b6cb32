using SkiaSharp;

namespace Korvex.ChallengePainter;

/// <summary>Finds the board in a picture by its edges; the backdrop and the board's shadow are smooth.</summary>
internal static class Framing
{
    private const int Step = 4;
    private const int EdgeContrast = 36;

    /// <summary>The menu's cards crop the picture to about this shape, in which the board must still fit.</summary>
    private const float CardAspect = 1.8f;

    private const float Margin = 1.08f;

    /// <summary>A rectangle of the picture's own shape, centred on the board.</summary>
    public static SKRectI Around(SKBitmap picture)
    {
        var board = FindBoard(picture);
        var width = Math.Min(picture.Width, (int)(Math.Max(board.Width, board.Height * CardAspect) * Margin));
        var height = width * picture.Height / picture.Width;
        return SKRectI.Create(
            Math.Clamp(board.MidX - (width / 2), 0, picture.Width - width), Math.Clamp(board.MidY - (height / 2), 0, picture.Height - height), width, height);
    }

    private static SKRectI FindBoard(SKBitmap picture)
    {
        var board = new SKRectI(picture.Width, picture.Height, 0, 0);
        for (var y = Step; y < picture.Height; y += Step)
        {
            for (var x = Step; x < picture.Width; x += Step)
            {
                if (Contrast(picture.GetPixel(x, y), picture.GetPixel(x - Step, y - Step)) < EdgeContrast) continue;
                board = new SKRectI(Math.Min(board.Left, x), Math.Min(board.Top, y), Math.Max(board.Right, x), Math.Max(board.Bottom, y));
            }
        }

        return board.Width > 0 ? board : throw new InvalidOperationException("The picture shows no board.");
    }

    private static int Contrast(SKColor a, SKColor b) => Math.Abs(a.Red - b.Red) + Math.Abs(a.Green - b.Green) + Math.Abs(a.Blue - b.Blue);
}
