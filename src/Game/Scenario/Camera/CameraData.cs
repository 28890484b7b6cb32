namespace Korvex.Vantor.Core.Cameras.Data;

/// <summary>Which of the scenario's two views is shown, and where the building camera looks.</summary>
public sealed class CameraData
{
    public CameraViewMode CameraViewMode { get; set; }

    /// <summary>The building camera's forward direction.</summary>
    public Vector3 Forward { get; set; }
}

/// <inheritdoc cref="CameraData"/>
public sealed class CameraDataReader(CameraData cameraData) : IDataReader
{
    private readonly CameraData _cameraData = cameraData;

    public CameraViewMode GetCameraViewMode() => _cameraData.CameraViewMode;

    public Vector3 GetForward() => _cameraData.Forward;
}

/// <inheritdoc cref="CameraData"/>
public sealed class CameraDataWriter(CameraData cameraData) : IDataWriter
{
    private readonly CameraData _cameraData = cameraData;

    public void SetCameraViewMode(CameraViewMode mode) => _cameraData.CameraViewMode = mode;

    public void SetForward(Vector3 forward) => _cameraData.Forward = forward;
}
