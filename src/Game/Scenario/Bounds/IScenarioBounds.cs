using Korvex.Vantor.Core.Scenario.Data;

namespace Korvex.Vantor.Core.Scenario;

/// <summary>The areas of the loaded scenario.</summary>
public interface IScenarioBounds
{
    PolygonalSplineArea GetAreaBounds(AreaBoundsType boundsType);
}
