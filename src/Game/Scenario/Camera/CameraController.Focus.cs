using System.Collections;
using Korvex.Engine.Input;
using Korvex.Vantor.Core.Structures.Data;

namespace Korvex.Vantor.Core.Cameras;

/// <summary>Glides to a structure whose card opens, and back when the card closes, unless the player has moved the camera meanwhile.</summary>
public sealed partial class CameraController
{
    // What a shaky click may move the camera by.
    private const float TremorMetres = 2f;
    private const float TremorZoom = 0.02f;
    private const float TremorDegrees = 2f;

    private RoutineHandle? _glide;

    /// <summary>The player's own view, while the camera is at a structure or on its way back.</summary>
    private View? _ownView;

    /// <summary>Where the last glide has taken the camera.</summary>
    private View _glidedTo;

    private bool _isCardClosed;

    private View TargetView => new(_parentPosition, Vector3.Transform(Vector3.UnitZ, _parentRotation), _targetScale.Z, TiltOf(_targetRotation));

    /// <summary>Glides the building camera to the challenge's start position and zoom, keeping its heading.</summary>
    public void ReturnToStart()
    {
        if (ChallengeSetupSettings is not { ChallengeCameraSetup: var setup }) return;
        _ownView = null;
        GlideTo(new Vector3(setup.BuildCameraPosition.X, 0f, setup.BuildCameraPosition.Y), setup.BuildCameraZoomFactor);
    }

    private void OnHighlightedStructureSelected()
    {
        var structures = DataReaders.Cache.Get<IStructuresDataReader>();
        if (structures?.GetCurrentHighlightedStructureId() is not { } structureId)
        {
            _logger.Error("There was no structure id set when trying to focus the camera on the highlighted structure.");
            return;
        }

        if (_ownView is null || HasPlayerMoved()) _ownView = TargetView;
        _isCardClosed = false;
        GlideTo(structures.GetStructure(structureId).Position, _globalCameraConfig.StructureEditViewZoomValue);
        EventSystem.Current.SpendClick();
    }

    private void OnStructureCardClosed() => _isCardClosed = true;

    /// <summary>Waits for the end of a press: it may select another structure, pick one up or drag the land.</summary>
    private void GiveViewBack()
    {
        if (!_isCardClosed || Fingers.All.Count > 0 || _middleDragPointer is not null) return;
        _isCardClosed = false;
        if (_ownView is { } own && !HasPlayerMoved()) GlideTo(own.Position, own.Zoom, own.Tilt);
        else _ownView = null;
    }

    private bool HasPlayerMoved()
    {
        var now = TargetView;
        return Vector3.Distance(now.Position, _glidedTo.Position) > TremorMetres || MathF.Abs(now.Zoom - _glidedTo.Zoom) > TremorZoom ||
               MathF.Abs(now.Tilt - _glidedTo.Tilt) > TremorDegrees || Vectors.Angle(now.Heading, _glidedTo.Heading) > TremorDegrees;
    }

    private void GlideTo(Vector3 place, float zoom, float? tilt = null)
    {
        StopRoutine(_glide);
        _glide = StartRoutine(Glide(place, zoom, tilt));
    }

    /// <summary>Stopping the camera by a touch does not count as moving it.</summary>
    private void StopGlide(bool hasPlayerMoved)
    {
        StopRoutine(_glide);
        if (!hasPlayerMoved) _glidedTo = TargetView;
    }

    /// <param name="place">The new focus.</param>
    /// <param name="zoom">The new zoom.</param>
    /// <param name="tilt">In degrees; null follows the zoom.</param>
    private IEnumerator Glide(Vector3 place, float zoom, float? tilt)
    {
        var config = _globalCameraConfig;
        var from = TargetView;
        for (var elapsed = 0f; elapsed < config.FocusDuration; elapsed += Time.Delta)
        {
            var share = config.FocusOnStructureCurve.Evaluate(elapsed / config.FocusDuration);
            _parentPosition = Vectors.Lerp(from.Position, place, share) with { Y = _parentPosition.Y };
            _targetScale.Z = ClampZoom(Floats.Lerp(from.Zoom, zoom, share));
            SetCameraTiltValue(tilt is { } end ? Floats.Lerp(from.Tilt, end, share) : TiltFromZoom());
            _glidedTo = TargetView;
            yield return null;
        }
    }

    private readonly record struct View(Vector3 Position, Vector3 Heading, float Zoom, float Tilt);
}
