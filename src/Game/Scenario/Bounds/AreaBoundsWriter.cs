using Korvex.Vantor.Core.Scenario.Adapters;

namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>Changes how the areas of the scenario are checked and shown.</summary>
public sealed class AreaBoundsWriter(IWritableAreaAdapter writableAreaAdapter) : IDataWriter
{
    private readonly IWritableAreaAdapter _writableAreaAdapter = writableAreaAdapter;

    public void DisableBoundCheck(AreaBoundsType boundsType) => _writableAreaAdapter.DisableBoundCheck(boundsType);

    public void SetBuildableAreaVisible(bool isVisible) => _writableAreaAdapter.SetBuildableAreaVisible(isVisible);
}
