using Korvex.Engine.Animation;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Utilities;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.Structures.HUD;

/// <summary>
/// A pin over a structure that still has to be bought, showing the currency it costs. Its card belongs to the interface, which stays sharp
/// while the camera moves.
/// </summary>
public sealed class NotOwnedStructureMarker : Component
{
    /// <summary>The camera distance, in metres, at which the pin has its authored distance from the structure.</summary>
    private const float ReferenceDistance = 210f;

    private static readonly HostValue<List<NotOwnedStructureMarker>> _active = new(static () => []);

    [Authored] private Animator _animator = null!;
    [Authored] private Transform _anchor = null!;
    [Authored] private Image _card = null!;
    [Authored] private Image _currencyImage = null!;
    [Authored] private Sprite _cashIcon = null!;
    [Authored] private Sprite _diamondsIcon = null!;

    /// <summary>All pins on the screen. Structure picking tests them in every frame while the pointer is down.</summary>
    public static IReadOnlyList<NotOwnedStructureMarker> Active => _active.Value;

    /// <summary>The structure below. A pin that is disappearing has none.</summary>
    public StructureId StructureId { get; set; } = StructureId.INVALID;

    /// <param name="resourceRef">The structure's kind.</param>
    /// <param name="canvas">Fills the window. Gets the card.</param>
    public void Show(ResourceRef<StructureResource> resourceRef, Canvas canvas)
    {
        _card.Owner.SetParent(canvas.Owner, keepWorldPlacement: false);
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
        depth = camera.WorldToScreen(_anchor.Position).Z;
        return StructureId != StructureId.INVALID && depth > 0f &&
               _card.Rectangle.ScreenPointToLocal(pixel, null, out var local) && _card.Rectangle.Rect.Contains(local);
    }

    protected override void OnEnabled() => _active.Value.Add(this);

    protected override void OnDisabled()
    {
        _active.Value.Remove(this);
        _card.Owner.SetActive(false);
    }

    protected override void OnDestroyed() => Destroy(_card.Owner);

    protected override void OnLateUpdate()
    {
        if (Camera.Main is not { } camera) return;
        var view = camera.Transform;
        if (Transform.Rotation != view.Rotation) Transform.Rotation = view.Rotation;
        var size = Vector3.Dot(Transform.Position - view.Position, view.Forward) / ReferenceDistance;
        var scale = new Vector3(size, size, 1f);
        if (size > 0f && Transform.LocalScale != scale) Transform.LocalScale = scale;

        _card.Owner.SetActive(size > 0f);
        if (_card.Canvas is not { } canvas) return;
        var pixel = camera.WorldToScreen(_anchor.Position);
        _card.Rectangle.AnchoredPosition = new Vector2(pixel.X, pixel.Y) / canvas.ScaleFactor;
        _card.Rectangle.LocalScale = _anchor.LocalScale;
    }
}
