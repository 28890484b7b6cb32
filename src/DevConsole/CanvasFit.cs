using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.DevCon;

/// <summary>Scales a developer screen's canvas down in windows that are too narrow for its reference width.</summary>
public sealed class CanvasFit : Component
{
    [Authored] private Canvas _canvas = null!;

    private Vector2 _authoredSize;

    protected override void OnCreated() => _authoredSize = _canvas.ReferenceSize;

    protected override void OnUpdate()
    {
        var screen = Machine.Device.ScreenSize;
        var height = MathF.Max(_authoredSize.Y, _authoredSize.X * screen.Y / MathF.Max(1, screen.X));
        if (_canvas.ReferenceSize.Y != height) _canvas.ReferenceSize = _canvas.ReferenceSize with { Y = height };
    }
}
