namespace Korvex.Vantor.Core.FilterMenu.Data;

/// <summary>
/// The tabs of the build screen's filter menu: each lists the tags of one group, the first one the challenge's requirements.
/// </summary>
public enum FilterTab
{
    Requirements,
    Category,
    Specialization,
    Color,
    Material,
}
