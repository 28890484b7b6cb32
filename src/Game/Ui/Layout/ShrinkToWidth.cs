namespace Korvex.Vantor.Global.UI;

/// <summary>
/// Scales its object down while it is wider than a limit. Keeps a currency panel with long numbers from overlapping the title.
/// </summary>
public sealed class ShrinkToWidth : Component
{
    [Authored] private float _maxWidth = 1;

    private float _availableWidth = float.MaxValue;

    /// <summary>Sets a second limit, which depends on the screen.</summary>
    public void SetAvailableWidth(float width)
    {
        _availableWidth = MathF.Max(1, width);
        OnRectChanged();
    }

    protected override void OnRectChanged()
    {
        var limit = MathF.Min(_maxWidth, _availableWidth);
        Transform.LocalScale = new Vector3(limit / MathF.Max(limit, ((RectTransform)Transform).Size.X));
    }
}
