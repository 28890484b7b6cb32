using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>
/// Shows a blurred, tinted copy of everything behind its canvas; the colour's alpha is the tint strength. Popups use it as their
/// background.
/// </summary>
public sealed class Backdrop : Graphic
{
    [Authored] private float _blur = 11;

    /// <summary>The blur radius, in canvas units.</summary>
    public float Blur
    {
        get => _blur;
        set
        {
            if (Change(ref _blur, value)) MarkVerticesDirty();
        }
    }

    // The vertices' alpha fades the whole backdrop; the painter reads the tint's strength from the colour.
    protected override void BuildMesh(UiMesh mesh) => mesh.AddQuad(Rectangle.Rect, Color.WithAlpha(1), default);
}
