using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>
/// Shows what lies below its canvas, blurred and covered with its colour; the colour's alpha says how thickly. Popups put it
/// between themselves and the town.
/// </summary>
public sealed class Backdrop : Graphic
{
    [Authored] private float _blur = 11;

    /// <summary>How far colours run, in units.</summary>
    public float Blur
    {
        get => _blur;
        set
        {
            if (Change(ref _blur, value)) MarkVerticesDirty();
        }
    }

    /// <summary>The cover's thickness travels in the first texture coordinate, because alpha fades the whole.</summary>
    protected override void BuildMesh(UiMesh mesh) =>
        mesh.AddQuad(Rectangle.Rect, Color.WithAlpha(1), new Vector4(Color.A, 0, Color.A, 0));
}
