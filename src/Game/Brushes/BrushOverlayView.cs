using Korvex.Engine.Assets;

namespace Korvex.Vantor.Core.Brushing.Shared;

/// <summary>
/// The disc under the finger during a stroke of a brush or the bulldozer. Calls made while its template is still loading
/// take effect when it arrives.
/// </summary>
public sealed class BrushOverlayView : IDisposable
{
    private const float OVERLAY_Y_OFFSET = 1;

    private readonly AssetRequests<SceneObject> _templates = new();
    private readonly Dictionary<string, Overlay> _brushOverlays = [];
    private Overlay? _activeOverlay;
    private string? _requestedKey;
    private Color _invalidColor;
    private Vector3 _position;
    private bool _isInvalid;

    /// <summary>Shows the overlay made from a template. Each template is instantiated once.</summary>
    /// <remarks><paramref name="onShown"/> is not called when the overlay is hidden again before its template arrives.</remarks>
    public void Initialize(AssetReference template, Color invalidColor, Action? onShown = null)
    {
        Hide();
        if (!template.RuntimeKeyIsValid()) return;
        var key = template.AssetGuid;
        _requestedKey = key;
        _invalidColor = invalidColor;
        _templates.Load(key, loaded => Show(key, loaded, onShown));
    }

    /// <summary>Keeps the disc above the brush, in the invalid colour while the brush cannot be used there.</summary>
    public void Follow(Vector3 brushPosition, bool isInvalid)
    {
        Move(brushPosition, OVERLAY_Y_OFFSET);
        SetTintInvalid(isInvalid);
    }

    public void Move(Vector3 position, float yOffset)
    {
        _position = position + Vectors.Up * yOffset;
        _activeOverlay?.Instance.Transform.Position = _position;
    }

    public void SetTintInvalid(bool isInvalid)
    {
        if (_isInvalid == isInvalid) return;
        _isInvalid = isInvalid;
        ApplyTint();
    }

    public void Hide()
    {
        _requestedKey = null;
        if (_activeOverlay is { } overlay && !EngineObject.IsMissing(overlay.Instance)) overlay.Instance.SetActive(false);
        _activeOverlay = null;
    }

    public void Dispose()
    {
        _templates.Dispose();
        foreach (var overlay in _brushOverlays.Values)
            if (!EngineObject.IsMissing(overlay.Instance)) EngineObject.Destroy(overlay.Instance);
        _brushOverlays.Clear();
        _activeOverlay = null;
    }

    private static Overlay Instantiate(SceneObject template)
    {
        var instance = Templates.Instantiate(template);
        Moving.Mark(instance, true);
        if (instance.GetComponentInChildren<Renderer>() is not { Material: { } shared } renderer) return new Overlay(instance, null, default);

        // Templates share their material; tinting that would change the valid colour of the other overlays.
        renderer.Material = new Material(shared);
        return new Overlay(instance, renderer.Material, shared.Color);
    }

    private void Show(string key, SceneObject? template, Action? onShown)
    {
        if (template is null || key != _requestedKey) return;
        if (!_brushOverlays.TryGetValue(key, out _activeOverlay)) _brushOverlays[key] = _activeOverlay = Instantiate(template);
        _activeOverlay.Instance.Transform.Position = _position;
        _activeOverlay.Instance.SetActive(true);
        ApplyTint();
        onShown?.Invoke();
    }

    private void ApplyTint() => _activeOverlay?.Material?.Color = _isInvalid ? _invalidColor : _activeOverlay.ValidColor;

    private sealed record Overlay(SceneObject Instance, Material? Material, Color ValidColor);
}
