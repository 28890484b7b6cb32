namespace Korvex.Engine;

/// <summary>A component that sizes its own object during layout.</summary>
internal interface ISelfLayout
{
    /// <summary>Axis 0 is the width, 1 the height, which comes later.</summary>
    void SizeItself(int axis);
}
