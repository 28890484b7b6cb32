namespace Korvex.Engine.Ui;

/// <summary>Where the lines stand between left and right.</summary>
public enum TextAlignment
{
    Left,
    Center,
    Right,
}

/// <summary>Where the block of lines stands between top and bottom.</summary>
public enum TextAnchor
{
    Top,

    /// <summary>The capitals of a single line stand exactly in the middle.</summary>
    Middle,

    Bottom,
}

/// <summary>What happens to text that is larger than its rectangle.</summary>
public enum TextOverflow
{
    /// <summary>It is drawn beyond the edges.</summary>
    Show,

    /// <summary>It ends in three dots.</summary>
    Ellipsis,
}
