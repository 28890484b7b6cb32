using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>
/// A label with markup (see <see cref="Markup"/>), links and inline sprites. To deform its glyphs, regenerate the mesh, move the
/// vertices and then show them.
/// </summary>
public sealed class RichLabel : Label
{
    private readonly UiMesh[] _meshes;

    public RichLabel() => _meshes = [Mesh];

    /// <summary>Raised when the mesh becomes dirty. A listener may rebuild it immediately with <see cref="Regenerate"/>.</summary>
    public event Action? VerticesDirty;

    /// <summary>True if the text layout has changed since the last <see cref="Regenerate"/>; callers may also set it.</summary>
    public bool HasChangedProperties { get; set; } = true;

    /// <summary>The glyph vertices; edits last until the label next changes.</summary>
    public IReadOnlyList<UiMesh> GlyphMeshes => _meshes;

    /// <summary>Mesh effects do not apply; deform the glyph meshes directly instead.</summary>
    private protected override bool SupportsEffects => false;

    /// <summary>Rebuilds the mesh immediately and clears the dirty state, without raising events.</summary>
    public void Regenerate()
    {
        HasChangedProperties = false;
        Rebuild();
    }

    /// <summary>Redraws the label after its glyph meshes were edited.</summary>
    public void ShowVertices() => Canvas?.MarkRedraw();

    /// <summary>The id of the link under a pixel; null if there is none.</summary>
    public string? LinkAt(Vector2 screenPoint, Camera? camera)
    {
        if (!Rectangle.ScreenPointToLocal(screenPoint, camera, out var local)) return null;
        Arrange();
        var placement = new TextPlacement(Layout, Rectangle.Rect, Alignment, Anchor);
        for (var i = 0; i < Layout.Lines.Count; i++)
        {
            if (MathF.Abs(local.Y - placement.Middle(i)) > Layout.LineHeight(i) / 2) continue;
            var x = placement.Left(i);
            for (var g = Layout.Lines[i].First; g < Layout.Lines[i].End; g++)
            {
                var advance = Layout.Advance(Layout.Glyphs[g]);
                var link = Layout.Text.Runs[Layout.Glyphs[g].Run].Style.Link;
                if (link >= 0 && local.X >= x && local.X < x + advance) return Layout.Text.Links[link];
                x += advance;
            }
        }

        return null;
    }

    public override void MarkVerticesDirty()
    {
        base.MarkVerticesDirty();
        VerticesDirty?.Invoke();
    }

    private protected override void Read(string text, FontStyles styles, StyledText into) => Markup.Read(text, styles, into);

    private protected override void Invalidate()
    {
        HasChangedProperties = true;
        base.Invalidate();
    }
}
