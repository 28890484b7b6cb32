using Korvex.Vantor.Core.Scenario.Data;

namespace Korvex.Vantor.Core.Scenario;

/// <summary>Finds the outlines in the scenario's scene, for <c>SplineAreaAdapter</c>.</summary>
public interface IScenarioBounds
{
    PolygonalSplineArea GetAreaBounds(AreaBoundsType boundsType);
}
