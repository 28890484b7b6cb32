using Korvex.Vantor.Core.Cameras.Data;

namespace Korvex.Vantor.Core.Cameras.Services;

/// <summary>Switches between the diorama view and the build view.</summary>
public interface ICameraService : IService
{
    void SetViewMode(CameraViewMode mode, bool isChangeSmooth);

    void SwitchViewMode();

    /// <summary>Stores the building camera's forward direction; called every frame.</summary>
    void SetForward(Vector3 forward);
}
