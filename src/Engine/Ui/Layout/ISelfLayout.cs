namespace Korvex.Engine.Ui;

/// <summary>A component that sizes its own object during layout.</summary>
internal interface ISelfLayout
{
    /// <summary>Its size comes from below, so it is settled before the parent places it; else it comes from the parent.</summary>
    bool FollowsContent { get; }

    /// <summary>Axis 0 is the width, 1 the height, which comes later.</summary>
    void SizeItself(int axis);
}
