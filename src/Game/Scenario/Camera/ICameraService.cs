using System.Numerics;
using Korvex.Library.Component.ServiceLocator.Interfaces;
using Korvex.Vantor.Core.Cameras.Data;

namespace Korvex.Vantor.Core.Cameras.Services;

/// <summary>Changes between looking at the design and building.</summary>
public interface ICameraService : IService
{
    void SetViewMode(CameraViewMode mode, bool isChangeSmooth);

    void SwitchViewMode();

    /// <summary>Where the building camera looks to, told every frame.</summary>
    void SetForward(Vector3 forward);
}
