namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>The start poses of a challenge's two cameras. Angles are in degrees.</summary>
public sealed class ChallengeCameraSettings
{
    private Vector2 _buildCameraPosition;
    private float _buildCameraOrientation;
    private float _buildCameraTilt;
    private float _buildCameraZoomFactor = 1f;
    private Vector3 _dioramaCameraPosition;
    private Vector3 _dioramaCameraRotationEuler;

    /// <summary>The point on the ground that the building camera looks at, as x and z.</summary>
    public Vector2 BuildCameraPosition
    {
        get => _buildCameraPosition;
        set => _buildCameraPosition = value;
    }

    public float BuildCameraOrientation
    {
        get => _buildCameraOrientation;
        set => _buildCameraOrientation = value;
    }

    public float BuildCameraTilt
    {
        get => _buildCameraTilt;
        set => _buildCameraTilt = value;
    }

    /// <summary>Multiplies the camera's distance.</summary>
    public float BuildCameraZoomFactor
    {
        get => _buildCameraZoomFactor;
        set => _buildCameraZoomFactor = value;
    }

    public Vector3 DioramaCameraPosition
    {
        get => _dioramaCameraPosition;
        set => _dioramaCameraPosition = value;
    }

    public Vector3 DioramaCameraRotationEuler
    {
        get => _dioramaCameraRotationEuler;
        set => _dioramaCameraRotationEuler = value;
    }

    public ChallengeCameraSettings Clone() => (ChallengeCameraSettings)MemberwiseClone();
}
