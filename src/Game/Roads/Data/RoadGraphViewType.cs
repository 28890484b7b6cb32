namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>The road graphs that exist side by side.</summary>
public enum RoadGraphViewType
{
    /// <summary>The road being drawn.</summary>
    Preview = 0,

    /// <summary>The built roads; the only graph that is stored.</summary>
    Default = 1,

    CurveHelper = 2,
}
