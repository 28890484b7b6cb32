using System.Collections;
using Korvex.Vantor.Core.Cameras.Notifications;

namespace Korvex.Vantor.Core.Cameras;

/// <summary>Transitions between the diorama camera and the building camera.</summary>
public sealed partial class CameraController
{
    /// <summary>The running transition; camera input is ignored while it is set.</summary>
    private ViewSwitch? _switch;

    private void OnViewModeChanged(CameraViewModeChangedNotification notification) => ShowView(notification.IsChangeSmooth);

    private void ShowView(bool isSmooth)
    {
        // Finish the running transition first, or the new one would take an intermediate pose as the camera's own.
        EndSwitch();
        var isBuilding = IsBuilding;
        var (from, to) = isBuilding ? (_dioramaCameraTransform, _buildCameraTransform) : (_buildCameraTransform, _dioramaCameraTransform);
        if (isSmooth && isBuilding) SetRig();
        if (isSmooth) StartRoutine(Fly(from, to));
        from.Owner.SetActive(false);
        to.Owner.SetActive(true);
        if (!IsMissing(_fallbackCamera)) _fallbackCamera.Owner.SetActive(!isBuilding);
    }

    /// <summary>Snaps the rig to the challenge's pose, including tilt: the transition ends there.</summary>
    private void SetRig()
    {
        SetCameraTransformsFromChallenge();
        _buildCameraTarget.LocalRotation = _targetRotation;
    }

    private IEnumerator Fly(Transform from, Transform to)
    {
        var config = _globalCameraConfig;
        var flight = _switch = new ViewSwitch(from, to);
        for (var elapsed = 0f; elapsed < config.ModeSwitchDuration; elapsed += Time.Delta)
        {
            var share = elapsed / config.ModeSwitchDuration;
            flight.Place(config.ModeSwitchPositionCurve.Evaluate(share), config.ModeSwitchRotationCurve.Evaluate(share));
            yield return null;
            if (!ReferenceEquals(_switch, flight)) yield break;
        }

        EndSwitch();
    }

    private void EndSwitch()
    {
        _switch?.End();
        _switch = null;
    }

    /// <summary>Animates a camera from another camera's view to its own.</summary>
    private sealed class ViewSwitch
    {
        private readonly Transform _camera;
        private readonly Camera _lens;
        private readonly (Vector3 Position, Quaternion Rotation, float Field) _from;
        private readonly (Vector3 Position, Quaternion Rotation, float Field) _to;
        private readonly (Vector3 Position, Quaternion Rotation) _own;

        public ViewSwitch(Transform from, Transform to)
        {
            _camera = to;
            _lens = to.GetComponent<Camera>()!;
            _from = (from.Position, from.Rotation, from.GetComponent<Camera>()!.FieldOfView);
            _to = (to.Position, to.Rotation, _lens.FieldOfView);
            _own = (to.LocalPosition, to.LocalRotation);
        }

        public void Place(float way, float turn)
        {
            _camera.SetPositionAndRotation(
                Vectors.Lerp(_from.Position, _to.Position, way), Rotations.Slerp(_from.Rotation, _to.Rotation, turn));
            _lens.FieldOfView = Floats.Lerp(_from.Field, _to.Field, way);
        }

        public void End()
        {
            (_camera.LocalPosition, _camera.LocalRotation) = _own;
            _lens.FieldOfView = _to.Field;
        }
    }
}
