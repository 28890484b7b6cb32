namespace Korvex.Engine.Ui;

/// <summary>
/// For how many pixels a unit the letters and drawings of a canvas are made. It follows the window at once, but the scale of
/// a nested canvas only when that rests: a popup that grows keeps its letters until it has arrived.
/// </summary>
internal struct PixelScale
{
    private const int RestFrames = 3;
    private const float Smallest = 0.1f;

    private float _window;
    private float _own;
    private float _lastOwn;
    private int _resting;

    public readonly float Value(float window) => window * (_own == 0 ? 1 : _own);

    /// <summary>Once a frame; true when everything has to be made again.</summary>
    public bool Follow(float window, float own)
    {
        _resting = own == _lastOwn ? _resting + 1 : 0;
        _lastOwn = own;
        var isNew = _window != window;
        _window = window;
        if (_own == 0) _own = 1;
        if (_resting < RestFrames || own < Smallest || own == _own) return isNew;
        _own = own;
        return true;
    }
}
