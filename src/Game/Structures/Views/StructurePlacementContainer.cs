using Korvex.Engine.Animation;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.System.AssetLoading;
using Korvex.Vantor.Utilities.Materials;
using Korvex.Vantor.Utilities.TimeUtils;

namespace Korvex.Vantor.Core.Structures.HUD;

/// <summary>Shows the dragged structure floating over its plot, and plays its pick-up and drop animations.</summary>
public sealed class StructurePlacementContainer : Component
{
    public const int IGNORE_RAYCAST_LAYER = 2;

    // No longer than the drop, so that the model has arrived when it lands.
    private const float GlideSeconds = 0.18f;

    [Authored] private Animator _animator = null!;

    /// <summary>Parent of the model copy.</summary>
    [Authored] private Transform _structureRoot = null!;

    /// <summary>Scaled to the structure's size.</summary>
    [Authored] private Transform _structureVolume = null!;

    [Authored] private RectTransform _placementSlot = null!;
    [Authored] private PlacementPlates _plates = null!;

    /// <summary>Tinted while the position is invalid.</summary>
    [Authored] private List<Renderer> _containerRenderers = [];

    /// <inheritdoc cref="_containerRenderers"/>
    [Authored] private List<Graphic> _containerGraphics = [];

    private readonly List<Renderer> _modelRenderers = [];
    private StructuresGlobalConfig _config = null!;
    private Material? _graphicsMaterial;
    private Action? _finishedPlacementCallback;
    private bool _startedPlacement;
    private bool _isValid = true;
    private Vector3 _glideOffset;
    private Quaternion _glideTurn = Quaternion.Identity;
    private float _glideSecondsLeft;

    public SceneObject? StructureSceneObject { get; private set; }

    /// <summary>The structure's, in metres.</summary>
    public Vector3 Size => _structureVolume.LocalScale;

    /// <summary>The remaining fraction of the glide, from 1 to 0 with a cubic ease-out.</summary>
    private float GlideShare => MathF.Pow(_glideSecondsLeft / GlideSeconds, 3);

    public void Initialize(StructureConfig config)
    {
        Owner.SetActive(true);
        if (Assets.GetFromCache<SceneObject>(config.StructureTemplateAssetReference.RuntimeKey) is { } template)
        {
            StructureSceneObject = Templates.Instantiate(template, _structureRoot.Owner);
            StructureSceneObject.Layer = IGNORE_RAYCAST_LAYER;
            StructureSceneObject.Transform.LocalPosition = Vector3.Zero;
            StructureSceneObject.CollectComponents(_modelRenderers);
        }

        ResizeToBuilding(config);
        Moving.Mark(Owner, true);
    }

    public void ResizeToBuilding(StructureConfig config)
    {
        _structureVolume.LocalScale = config.GetSize(_config.TileSizeInMetres);
        _placementSlot.SizeDelta = new Vector2(config.TileWidth, config.TileLength) * _config.TileSizeInMetres * _config.PlacementSlotSizeMultiplier;
        _plates.Show(config.TileWidth, config.TileLength);
    }

    /// <summary>The plot moves at once. With <paramref name="glide"/> the model eases after it instead of jumping.</summary>
    public void MoveTo(Vector3 position, Quaternion rotation, bool glide)
    {
        if (glide)
        {
            _glideOffset = Transform.Position + _glideOffset * GlideShare - position;
            _glideTurn = Quaternion.Conjugate(rotation) * Transform.Rotation * Quaternion.Slerp(Quaternion.Identity, _glideTurn, GlideShare);
            _glideSecondsLeft = GlideSeconds;
        }

        Transform.SetPositionAndRotation(position, rotation);
    }

    /// <summary>The model is tinted too: it hides most of its plot.</summary>
    public void SetValid(bool isValid)
    {
        if (isValid == _isValid) return;
        _isValid = isValid;
        const CollisionReason Reason = CollisionReason.PlacementContainerCollision;
        foreach (var renderer in _containerRenderers) MaterialUtils.SetStructureInvalidOverlayColor(renderer, !isValid, Reason);
        foreach (var renderer in _modelRenderers) MaterialUtils.SetStructureInvalidOverlayColor(renderer, !isValid, Reason);
        MaterialUtils.SetStructureMaterialInvalidColor(_graphicsMaterial, !isValid, Reason);
    }

    public void StartPickUpStructure() => _animator.SetBool("PickUp", true);

    /// <param name="onFinished">Called once, when the drop animation ends or the container is reset.</param>
    public void PlaceStructure(Action onFinished)
    {
        _finishedPlacementCallback = onFinished;
        if (_startedPlacement) return;
        _startedPlacement = true;
        _animator.SetBool("Place", true);
    }

    /// <summary>Called by the last frame of the drop animation.</summary>
    public void OnPlacementFinished()
    {
        if (_startedPlacement) FinishPlacement();
    }

    /// <summary>Removes the model and deactivates the container, which also clears the animator's parameters.</summary>
    public void Reset()
    {
        _animator.SetBool("Reset", true);
        SetValid(true);
        Destroy(StructureSceneObject);
        StructureSceneObject?.SetActive(false);
        StructureSceneObject = null;
        _modelRenderers.Clear();
        _glideSecondsLeft = 0;
        Owner.SetActive(false);
        FinishPlacement();
    }

    protected override void OnCreated()
    {
        _config = MaterialUtils.StructuresGlobalConfig;
        _structureRoot.Owner.Layer = IGNORE_RAYCAST_LAYER;

        // Tinting the shared default material would tint the whole UI.
        _graphicsMaterial = new Material(Graphic.DefaultMaterial);
        foreach (var graphic in _containerGraphics) graphic.Material = _graphicsMaterial;
    }

    protected override void OnLateUpdate()
    {
        if (_glideSecondsLeft <= 0 || StructureSceneObject is not { Transform: var model }) return;

        _glideSecondsLeft = MathF.Max(0, _glideSecondsLeft - TimeUtils.DeltaTime);
        model.Position = _structureRoot.Position + _glideOffset * GlideShare;
        model.LocalRotation = Quaternion.Slerp(Quaternion.Identity, _glideTurn, GlideShare);
    }

    protected override void OnDestroyed() => Destroy(_graphicsMaterial);

    private void FinishPlacement()
    {
        var callback = _finishedPlacementCallback;
        _startedPlacement = false;
        _finishedPlacementCallback = null;
        callback?.Invoke();
    }
}
