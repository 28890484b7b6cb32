namespace Korvex.Engine.Ui;

/// <summary>The horizontal alignment of text.</summary>
public enum TextAlignment
{
    Left,
    Center,
    Right,
}

/// <summary>The vertical alignment of text.</summary>
public enum TextAnchor
{
    Top,

    /// <summary>The capitals of a single line are exactly centred.</summary>
    Middle,

    Bottom,
}

/// <summary>What happens to text that is larger than its rectangle.</summary>
public enum TextOverflow
{
    /// <summary>It is drawn beyond the edges.</summary>
    Show,

    /// <summary>It is truncated with an ellipsis.</summary>
    Ellipsis,
}
