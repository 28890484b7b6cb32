namespace Korvex.Vantor.Core.FilterMenu.Data;

/// <summary>The tabs of the filter menu.</summary>
public enum FilterTab
{
    Requirements,
    Category,
    Specialization,
    Color,
    Material,
}
