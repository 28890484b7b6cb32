using Korvex.Vantor.Core.ConfigRefs;
using Korvex.Vantor.Core.Structures.Data;

namespace Korvex.Vantor.Core.Bulldozing.Services;

/// <summary>Removes the kinds of content that the selected bulldozer handles. The owning services check the permissions.</summary>
public interface IBulldozingService : IService
{
    /// <summary><see cref="ConfigRef.Empty"/> deselects. Nothing is removed until the config has loaded.</summary>
    void SetActiveBulldozer(ConfigRef bulldozerConfig);

    /// <summary>
    /// A tap, with the ray from the camera to the ground: removes the building or plant that is seen there, or else, on open ground, at
    /// most one item of each kind that is in reach.
    /// </summary>
    /// <returns>True if anything was removed.</returns>
    bool TryBulldoze(Vector3 from, Vector3 to);

    /// <summary>A tap on the pin of a structure: removes it if the selected bulldozer handles structures.</summary>
    /// <returns>True if it was removed.</returns>
    bool TryBulldoze(StructureId id);

    /// <summary>Starts a stroke without removing anything.</summary>
    void BeginBulldozeAround(Vector3 position);

    void UpdateBulldozeAround(Vector3 position);

    void EndBulldozeAround();

    /// <summary>Clears the whole design, whichever bulldozer is selected.</summary>
    void BulldozeEverything();
}
