namespace Korvex.Engine.Ui;

/// <summary>A component that knows how large its object would like to be. A negative answer leaves it to the others.</summary>
public interface ILayoutSource
{
    float PreferredWidth { get; }

    /// <summary>Asked when the width is settled, so that wrapped text knows it.</summary>
    float PreferredHeight { get; }

    /// <summary>The highest answer counts: 0 for what is drawn, more for what overrules it.</summary>
    int LayoutPriority => 0;
}
