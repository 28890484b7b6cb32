using Korvex.Vantor.Core.Scenario.Data;

namespace Korvex.Vantor.Core.Scenario.Services;

/// <summary>Shows the outline of the buildable area, and lets developers disable bounds checks.</summary>
public interface IAreaBoundsService : IService
{
    /// <summary>From now on everything counts as inside the area.</summary>
    void DisableBoundCheck(AreaBoundsType boundsType);

    void SetBuildableAreaVisible(bool visible);
}

/// <inheritdoc/>
public sealed class AreaBoundsService(AreaBoundsWriter areaBoundsWriter) : IAreaBoundsService
{
    private readonly AreaBoundsWriter _areaBoundsWriter = areaBoundsWriter;

    public void DisableBoundCheck(AreaBoundsType boundsType) => _areaBoundsWriter.DisableBoundCheck(boundsType);

    public void SetBuildableAreaVisible(bool visible) => _areaBoundsWriter.SetBuildableAreaVisible(visible);
}
