using Korvex.Vantor.Core.ConfigRefs;

namespace Korvex.Vantor.Core.Bulldozing.Services;

/// <summary>Removes the kinds of content that the selected bulldozer handles. The owning services check the permissions.</summary>
public interface IBulldozingService : IService
{
    /// <summary><see cref="ConfigRef.Empty"/> deselects. Nothing is removed until the config has loaded.</summary>
    void SetActiveBulldozer(ConfigRef bulldozerConfig);

    /// <summary>A tap: removes at most one item of each kind along the ray from the camera to the ground.</summary>
    void TryBulldoze(Vector3 from, Vector3 to);

    /// <summary>Starts a stroke without removing anything.</summary>
    void BeginBulldozeAround(Vector3 position);

    void UpdateBulldozeAround(Vector3 position);

    void EndBulldozeAround();

    /// <summary>Clears the whole design, whichever bulldozer is selected.</summary>
    void BulldozeEverything();
}
