namespace Korvex.Engine.Ui;

/// <summary>A component that sizes its own object during layout.</summary>
internal interface ISelfLayout
{
    /// <summary>True if the size depends on the content and is set before the parent's layout; false if it depends on the parent.</summary>
    bool FollowsContent { get; }

    /// <summary>Axis 0 is the width and 1 the height; widths are set first.</summary>
    void SizeItself(int axis);
}
