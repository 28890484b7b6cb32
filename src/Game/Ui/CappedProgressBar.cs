namespace Korvex.Utilities.UI;

/// <summary>Maps progress from 0 to 1 onto a part of its image's fill, for bars whose ends are covered by other artwork.</summary>
public sealed class CappedProgressBar : Component
{
    [Authored] private float _minValue = 0;
    [Authored] private float _maxValue = 1;
    private Image? _image;

    // Looked up on demand: a bar on a hidden screen is set before it is created.
    private Image Image => _image ??= GetComponent<Image>() ?? throw new InvalidOperationException($"{this} needs an Image on its object.");

    /// <summary>A maximum below the minimum counts as the minimum.</summary>
    public float GetFillAmount(float percentage) => _minValue + Math.Clamp(percentage, 0, 1) * MathF.Max(0, _maxValue - _minValue);

    public void SetProgressPercentage(float percentage) => Image.FillAmount = GetFillAmount(percentage);
}
