namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>The outlines of a challenge. Where a list is missing or empty the default outlines are used.</summary>
public sealed class ChallengeAreaSettings
{
    private List<Polygon>? _buildableAreaBounds;
    private List<Polygon>? _challengeAreaBounds;
    private List<Polygon>? _cameraBounds;

    public ChallengeAreaSettings()
    {
    }

    public ChallengeAreaSettings(List<Polygon>? buildableArea, List<Polygon>? challengeArea, List<Polygon>? camera) =>
        (_buildableAreaBounds, _challengeAreaBounds, _cameraBounds) = (buildableArea, challengeArea, camera);

    public List<Polygon>? BuildableAreaBounds => _buildableAreaBounds;

    public List<Polygon>? ChallengeAreaBounds => _challengeAreaBounds;

    /// <summary>Where the building camera may look.</summary>
    public List<Polygon>? CameraBounds => _cameraBounds;
}
