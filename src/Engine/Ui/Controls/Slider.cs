/*
 * Lets the player pick a number between two limits by pressing or dragging along a track. A
 * pointer position becomes a fraction of the track and then a value, and assignments end in Set,
 * which clamps, rounds and stores the value before the fill and handle move. Changing a limit or
 * the whole-number mode assigns the current value again to make it fit, so that can raise the
 * change event as well.
 */
using System.Numerics;

namespace Korvex.Engine.Ui;

/// <summary>A horizontal slider that selects a value from a range.</summary>
public sealed class Slider : Selectable, IDragHandler, IInitializePotentialDragHandler
{
    [Authored] private float _minValue;
    [Authored] private float _maxValue = 1;
    [Authored] private bool _wholeNumbers;
    [Authored] private float _value;
    [Authored("_fillRect")] private RectTransform? _fill;
    [Authored("_handleRect")] private RectTransform? _handle;
    [Authored] private AuthoredEvent<float> _onValueChanged = new();

    public AuthoredEvent<float> OnValueChanged => _onValueChanged;

    public float MinValue
    {
        get => _minValue;
        set
        {
            _minValue = value;
            Value = _value;
        }
    }

    public float MaxValue
    {
        get => _maxValue;
        set
        {
            _maxValue = value;
            Value = _value;
        }
    }

    public bool WholeNumbers
    {
        get => _wholeNumbers;
        set
        {
            _wholeNumbers = value;
            Value = _value;
        }
    }

    public float Value
    {
        get => _value;
        set => Set(value, notify: true);
    }

    /// <summary>The value as a fraction of the range, 0 to 1.</summary>
    public float NormalizedValue
    {
        // An empty or inverted range gives 0 instead of a division by zero.
        get => _maxValue > _minValue ? (_value - _minValue) / (_maxValue - _minValue) : 0;
        set => Value = _minValue + (_maxValue - _minValue) * Floats.Clamp01(value);
    }

    public void SetValueWithoutNotify(float value) => Set(value, notify: false);

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        SetFromPointer(e.Position);
    }

    /// <summary>Captures the drag, so that an enclosing scroll view does not move.</summary>
    public void OnInitializePotentialDrag(PointerEvent e)
    {
    }

    public void OnDrag(PointerEvent e) => SetFromPointer(e.Position);

    protected override void OnCreated()
    {
        // Set returns early when the authored value already fits, so the visuals need their own
        // update.
        Set(_value, notify: false);
        UpdateVisuals();
    }

    protected override void OnStateChanged() => Dimmer.Show(this, !Interactable);

    protected internal override void OnValuesAnimated()
    {
        base.OnValuesAnimated();
        UpdateVisuals();
    }

    private void SetFromPointer(Vector2 pixel)
    {
        if (!IsActiveAndEnabled || !Interactable) return;
        // The handle's anchors are fractions of its parent, so the pointer is measured against
        // that same rectangle.
        var track = (IsMissing(_handle) ? null : _handle.Parent?.Transform as RectTransform) ?? (RectTransform)Transform;
        if (!track.ScreenPointToLocal(pixel, track.Canvas?.Camera, out var local)) return;
        var rect = track.Rect;
        // On a track from -100 to 100, a pointer at 50 gives 150 / 200 = 0.75.
        NormalizedValue = (local.X - rect.XMin) / MathF.Max(0.001f, rect.Width);
    }

    private void Set(float value, bool notify)
    {
        // Math.Clamp throws if its limits are reversed; with a maximum below the minimum, the
        // value becomes the minimum.
        value = Math.Clamp(value, _minValue, MathF.Max(_minValue, _maxValue));
        if (_wholeNumbers) value = MathF.Round(value);
        if (value == _value) return;
        _value = value;
        UpdateVisuals();
        if (notify) _onValueChanged.Invoke(value);
    }

    private void UpdateVisuals()
    {
        var fraction = NormalizedValue;
        // The fill's left anchor stays, so it grows to the right; the handle moves both anchors
        // and keeps its width.
        if (!IsMissing(_fill)) _fill.AnchorMax = _fill.AnchorMax with { X = fraction };
        if (IsMissing(_handle)) return;
        _handle.AnchorMin = _handle.AnchorMin with { X = fraction };
        _handle.AnchorMax = _handle.AnchorMax with { X = fraction };
    }
}
