namespace Korvex.Engine.Ui;

/// <summary>Aligns the lines of a layout within a rectangle.</summary>
internal readonly struct TextPlacement(TextLayout layout, Rect rect, TextAlignment alignment, TextAnchor anchor)
{
    public float Left(int line) => alignment switch
    {
        TextAlignment.Center => rect.Center.X - layout.Lines[line].Width / 2,
        TextAlignment.Right => rect.XMax - layout.Lines[line].Width,
        _ => rect.XMin,
    };

    /// <summary>The y coordinate of the centre of the line's capitals.</summary>
    public float Middle(int line)
    {
        var y = anchor switch
        {
            TextAnchor.Top => rect.YMax,
            TextAnchor.Bottom => rect.YMin + layout.Height,
            _ => rect.Center.Y + layout.Height / 2,
        };
        return y - layout.Lines[line].Top - layout.LineHeight(line) / 2;
    }
}
