using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;
using Korvex.Quendel.UI.TextTools;
using Korvex.Quendel.UI.Utilities;
using Korvex.Quendel.UI.Widgets;
using Korvex.Quendel.UI.Widgets.ValueDisplay;

namespace Korvex.Quendel.DevCon.Gallery;

/// <summary>Widget properties and calls that authored events cannot reach. Each acts on the widgets at or below its object.</summary>
public sealed class GalleryActions : Component
{
    public void SetFill(float amount) => ForEach<CornerColoredImage>(image => image.FillAmount = amount);

    public void SetBend(float degrees) => ForEach<BendCanvasElement>(bend => bend.AbsoluteCurvature = degrees);

    public void SetPowerOfTen(float exponent) => ForEach<ValueHandler>(handler => handler.Value = MathF.Round(MathF.Pow(10, exponent)));

    public void SetAlpha(float alpha) => ForEach<CanvasGroup>(group => group.Alpha = alpha);

    public void EnableCanvas(bool isEnabled) => GetComponent<Canvas>()?.Enabled = isEnabled;

    public void LoadIcon(string iconName) => ForEach<IconHandler>(handler => handler.SetIcon(iconName, LoadSprite));

    public void ScrollTo(RectTransform element) => GetComponent<ScrollView>()?.ScrollToElement(element);

    /// <summary>Simulates a display with a notch at the left and a gesture bar at the bottom.</summary>
    public void SetNotch(bool hasNotch)
    {
        var device = Machine.Device;
        device.SafeArea = hasNotch ? Rect.FromMinMax(device.ScreenSize * 0.12f, device.ScreenSize) : null;
    }

    /// <summary>Asks for a name with the on-screen keyboard and shows it with a fallback for missing glyphs.</summary>
    public void EnterName() => ForEach<DynamicTextFallbackHandler>(
        handler => _ = new TouchKeyboardHelper(onCompletion: handler.SetText, maxLength: 24, text: handler.GetText()));

    private static void LoadSprite(string address, Action<EngineObject?> onLoaded) =>
        onLoaded(EngineHost.Current.Services.Catalogue.Find(address).Count > 0 ? Sprites.Get(address) : null);

    private void ForEach<T>(Action<T> action)
        where T : class =>
        GetComponentsInChildren<T>().ForEach(action);
}

/// <summary>Gives the mesh image on its object a star that fills the rectangle.</summary>
public sealed class GalleryStar : Component
{
    private const int Corners = 10;

    protected override void OnCreated()
    {
        if (GetComponent<MeshImage>() is not { } image) return;
        Vector2[] points = [Vector2.Zero, .. Enumerable.Range(0, Corners).Select(GetCorner)];
        image.SourceMesh = new Mesh
        {
            Positions = [.. points.Select(point => new Vector3(point * image.Rectangle.Size, 0))],
            Uv0 = [.. points.Select(static point => point + new Vector2(0.5f))],
            Parts = [[.. Enumerable.Range(0, Corners).SelectMany(static i => new[] { 0, i + 1, (i + 1) % Corners + 1 })]],
        };
    }

    private static Vector2 GetCorner(int index)
    {
        var (sin, cos) = MathF.SinCos(MathF.Tau * index / Corners);
        return new Vector2(sin, cos) * (index % 2 == 0 ? 0.5f : 0.24f);
    }
}

/// <summary>Shows what a camera sees in the raw image on its object.</summary>
public sealed class GalleryViewport : Component
{
    [Authored] private Camera _camera = null!;
    [Authored] private RawImage _image = null!;
    [Authored] private int _width = 400;
    [Authored] private int _height = 300;

    protected override void OnCreated() => _image.Texture = _camera.Target = new RenderTexture(_width, _height);

    protected override void OnEnabled() => _camera.Owner.SetActive(true);

    protected override void OnDisabled() => _camera.Owner.SetActive(false);

    protected override void OnDestroyed() => Destroy(_camera.Target);
}
