using Korvex.Engine.Animation;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Utilities;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.Structures.HUD;

/// <summary>
/// A pin over a structure that still has to be bought, showing the currency it costs. It faces the camera and keeps its size on
/// screen.
/// </summary>
public sealed class NotOwnedStructureMarker : Component
{
    /// <summary>The camera distance, in metres, at which the pin has its authored size.</summary>
    private const float ReferenceDistance = 210f;

    private static readonly HostValue<List<NotOwnedStructureMarker>> _active = new(static () => []);

    [Authored] private Animator _animator = null!;
    [Authored] private Image _card = null!;
    [Authored] private Image _currencyImage = null!;
    [Authored] private Sprite _cashIcon = null!;
    [Authored] private Sprite _diamondsIcon = null!;

    /// <summary>All pins on the screen. Structure picking tests them in every frame while the pointer is down.</summary>
    public static IReadOnlyList<NotOwnedStructureMarker> Active => _active.Value;

    /// <summary>The structure below. A pin that is disappearing has none.</summary>
    public StructureId StructureId { get; set; } = StructureId.INVALID;

    public void Show(ResourceRef<StructureResource> resourceRef)
    {
        _currencyImage.Sprite = resourceRef.Get().CostsSoftCurrency() ? _cashIcon : _diamondsIcon;
        Show();
    }

    public void Show() => _animator.SetBool("Visible", true);

    public void Hide()
    {
        _animator.SetBool("Visible", false);
        StructureId = StructureId.INVALID;
    }

    /// <summary>Whether a click on a pixel hits the pin, and how far from the camera it is there.</summary>
    public bool IsAt(Vector2 pixel, Camera camera, out float depth)
    {
        depth = camera.WorldToScreen(_card.Transform.Position).Z;
        return StructureId != StructureId.INVALID && depth > 0f &&
               _card.Rectangle.ScreenPointToLocal(pixel, camera, out var local) && _card.Rectangle.Rect.Contains(local);
    }

    protected override void OnEnabled() => _active.Value.Add(this);

    protected override void OnDisabled() => _active.Value.Remove(this);

    protected override void OnLateUpdate()
    {
        if (Camera.Main?.Transform is not { } camera) return;
        if (Transform.Rotation != camera.Rotation) Transform.Rotation = camera.Rotation;

        // The depth stays unscaled: it holds the pin in front of the roof.
        var size = Vector3.Dot(Transform.Position - camera.Position, camera.Forward) / ReferenceDistance;
        var scale = new Vector3(size, size, 1f);
        if (size > 0f && Transform.LocalScale != scale) Transform.LocalScale = scale;
    }
}
