using Korvex.Engine;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.DevCon.Gallery;

/// <summary>Scales the canvas down in windows that are too narrow for the gallery's pages.</summary>
public sealed class GalleryFit : Component
{
    private const float PageWidth = 1920;
    private const float PageHeight = 1080;

    [Authored] private Canvas _canvas = null!;

    protected override void OnUpdate()
    {
        var screen = EngineHost.Current.Services.Device.ScreenSize;
        var height = MathF.Max(PageHeight, PageWidth * screen.Y / MathF.Max(1, screen.X));
        if (_canvas.ReferenceSize.Y != height) _canvas.ReferenceSize = _canvas.ReferenceSize with { Y = height };
    }
}
