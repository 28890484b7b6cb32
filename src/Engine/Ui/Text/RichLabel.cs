using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>
/// Text with tags (see <see cref="Markup"/>), links and pictures. Its glyph mesh can be taken over: regenerate it, move the
/// vertices, then show them.
/// </summary>
public sealed class RichLabel : Label
{
    private readonly UiMesh[] _meshes;

    public RichLabel() => _meshes = [Mesh];

    /// <summary>The mesh would be built again. A listener may do that at once with <see cref="Regenerate"/>.</summary>
    public event Action? VerticesDirty;

    /// <summary>Something that moves letters changed since the mesh was last generated; may also be set.</summary>
    public bool HasChangedProperties { get; set; } = true;

    /// <summary>The vertices of the letters, writable until the next change of the label.</summary>
    public IReadOnlyList<UiMesh> GlyphMeshes => _meshes;

    /// <summary>Who takes over the glyph mesh bends it; effects on the object leave it alone.</summary>
    private protected override bool TakesEffects => false;

    /// <summary>Builds the mesh now. The label then counts as up to date and tells nobody.</summary>
    public void Regenerate()
    {
        HasChangedProperties = false;
        Rebuild();
    }

    /// <summary>Shows what was written into the glyph meshes.</summary>
    public void ShowVertices() => Canvas?.MarkRedraw();

    /// <summary>The id of the link under a pixel; null beside all links.</summary>
    public string? LinkAt(Vector2 screenPoint, Camera? camera)
    {
        if (!Rectangle.ScreenPointToLocal(screenPoint, camera, out var local)) return null;
        Arrange();
        var place = new TextPlacement(Layout, Rectangle.Rect, Alignment, Anchor);
        for (var i = 0; i < Layout.Lines.Count; i++)
        {
            if (MathF.Abs(local.Y - place.Middle(i)) > Layout.LineHeight(i) / 2) continue;
            var x = place.Left(i);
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

    private protected override void Redo()
    {
        HasChangedProperties = true;
        base.Redo();
    }
}
