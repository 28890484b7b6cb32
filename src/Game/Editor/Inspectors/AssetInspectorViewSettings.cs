/*
 * Passes slider values straight to transforms: tilt and zoom go to the camera's parent, rotation
 * to the container of the asset. The handlers are registered on creation and then called once by
 * hand with the sliders' current values.
 */
namespace Korvex.Utilities.AssetInspectors;

/// <summary>Connects the asset inspector's sliders to its camera rig and its stand.</summary>
public sealed class AssetInspectorViewSettings : Component
{
    [Authored] private Slider _assetRotation = null!;
    [Authored] private Slider _cameraTilt = null!;
    [Authored] private Slider _cameraZoom = null!;

    /// <summary>The camera's parent. Scaling its depth moves the camera.</summary>
    [Authored] private Transform _cameraTargetTransform = null!;

    [Authored] private Transform _assetContainerTransform = null!;

    /// <summary>
    /// Only X is replaced; the other two angles are read back and kept.
    /// </summary>
    public void OnCameraTilt(float degree) => _cameraTargetTransform.Euler = _cameraTargetTransform.Euler with { X = degree };

    public void OnCameraZoom(float zoomValue) => _cameraTargetTransform.LocalScale = _cameraTargetTransform.LocalScale with { Z = zoomValue };

    public void OnAssetRotation(float degree)
    {
        // The slider has no effect on the container while nothing is inspected.
        if (AssetInspectorSettings.CurrentAssetObject is not null) _assetContainerTransform.Euler = _assetContainerTransform.Euler with { Y = degree };
    }

    protected override void OnCreated()
    {
        _assetRotation.OnValueChanged.AddListener(OnAssetRotation);
        _cameraTilt.OnValueChanged.AddListener(OnCameraTilt);
        _cameraZoom.OnValueChanged.AddListener(OnCameraZoom);
        // The listeners report later changes only, so the starting values are applied here.
        OnCameraTilt(_cameraTilt.Value);
        OnCameraZoom(_cameraZoom.Value);
        OnAssetRotation(_assetRotation.Value);
    }
}
