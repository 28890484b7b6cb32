using System.Globalization;

namespace Korvex.Prototype.Debug;

/// <summary>A labelled slider for tuning a number in a prototype scene. Not used by the game.</summary>
public sealed class ValueDebugSlider : Component
{
    [Authored] private Label _valueText = null!;
    [Authored] private Label _descriptionText = null!;
    [Authored] private Slider _slider = null!;
    [Authored] private int _minValue;
    [Authored] private int _maxValue = 100;
    [Authored] private bool _wholeNumbers;

    private Action<float>? _action;

    public void Initialize(float currentValue, string variableDescription, Action<float> action)
    {
        if (_action is null) _slider.OnValueChanged.AddListener(OnSliderMoved);
        _action = action;
        _descriptionText.Text = variableDescription;
        Show(currentValue);
        var position = _maxValue > _minValue ? Floats.Clamp01((currentValue - _minValue) / (_maxValue - _minValue)) : 0;
        _slider.SetValueWithoutNotify(float.Lerp(_slider.MinValue, _slider.MaxValue, position));
    }

    private void OnSliderMoved(float _)
    {
        var stepsPerUnit = _wholeNumbers ? 1 : 1000;
        var value = MathF.Truncate(float.Lerp(_minValue, _maxValue, _slider.NormalizedValue) * stepsPerUnit) / stepsPerUnit;
        Show(value);
        _action?.Invoke(value);
    }

    private void Show(float value) => _valueText.Text = value.ToString(CultureInfo.InvariantCulture);
}
