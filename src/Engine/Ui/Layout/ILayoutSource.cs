namespace Korvex.Engine.Ui;

/// <summary>A component that reports a preferred size for its object. A negative value means no preference.</summary>
public interface ILayoutSource
{
    float PreferredWidth { get; }

    /// <summary>Queried after the width is final, so that text can wrap.</summary>
    float PreferredHeight { get; }

    /// <summary>The source with the highest priority wins. Graphics use 0, overrides more.</summary>
    int LayoutPriority => 0;
}
