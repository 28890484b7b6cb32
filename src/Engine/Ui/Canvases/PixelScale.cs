namespace Korvex.Engine.Ui;

/// <summary>
/// Tracks the scale at which a canvas's glyphs and SVG sprites are rasterized. It follows the window immediately, but a nested
/// canvas's own scale only once that is stable, so an animating popup is not re-rasterized every frame.
/// </summary>
internal struct PixelScale
{
    private const int SettleFrames = 3;
    private const float MinScale = 0.1f;

    private float _window;
    private float _own;
    private float _lastOwn;
    private int _stableFrames;

    public readonly float Value(float window) => window * (_own == 0 ? 1 : _own);

    /// <summary>Call once per frame; true if the canvas must be re-rasterized.</summary>
    public bool Follow(float window, float own)
    {
        _stableFrames = own == _lastOwn ? _stableFrames + 1 : 0;
        _lastOwn = own;
        var isNew = _window != window;
        _window = window;
        if (_own == 0) _own = 1;
        if (_stableFrames < SettleFrames || own < MinScale || own == _own) return isNew;
        _own = own;
        return true;
    }
}
