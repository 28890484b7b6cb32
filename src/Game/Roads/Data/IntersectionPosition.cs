namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>Where a segment touches a junction or a crossing.</summary>
public enum IntersectionPosition
{
    None = 0,
    Start = 1,
    Middle = 2,
    End = 3,
}
