/*
 * Copies an authored mesh into the canvas mesh vertex by vertex and in the same order, so the
 * source's triangle indices are used unchanged. BuildMesh tints the vertices through
 * GetColorAtPos, at the place given by the channel that GetGradientChannel picks, and fits their
 * texture coordinates to the sprite. The setters mark the graphic dirty so that the mesh is built
 * again, and a new sprite or texture set through them displaces the other.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>The texture coordinate channel, first to fourth, that places a vertex in the gradient.</summary>
public enum ColorGradientSource
{
    Uv0 = 0,
    /// <summary>
    /// Apart from Uv0, these names count channels from one: Uv2 reads the mesh's Uv1 array and Uv4
    /// its Uv3 array.
    /// </summary>
    Uv2 = 1,
    Uv3 = 2,
    Uv4 = 3,
}

/// <summary>Draws a readable mesh on a canvas, with a sprite or a texture and a colour gradient.</summary>
public sealed class MeshImage : Graphic
{
    [Authored] private Mesh? _mesh;
    [Authored] private Sprite? _sprite;
    [Authored] private Texture? _texture;
    [Authored] private ColorGradientType _colorGradientType;
    [Authored] private ColorGradientSource _colorGradientSource;
    [Authored] private Color _additionalColor1 = Color.White;
    [Authored] private Color _additionalColor2 = Color.White;
    [Authored] private Color _additionalColor3 = Color.White;

    public Mesh? SourceMesh
    {
        get => _mesh;
        set
        {
            if (Change(ref _mesh, value)) MarkAllDirty();
        }
    }

    /// <summary>Setting it clears the texture.</summary>
    public Sprite? Sprite
    {
        get => _sprite;
        set
        {
            if (!Change(ref _sprite, value)) return;
            _texture = null;
            MarkAllDirty();
        }
    }

    /// <summary>Setting it clears the sprite.</summary>
    public Texture? Texture
    {
        get => _texture;
        set
        {
            if (!Change(ref _texture, value)) return;
            _sprite = null;
            MarkAllDirty();
        }
    }

    /// <summary>
    /// The sprite's texture wins if both fields are authored.
    /// </summary>
    public override Texture? MainTexture => _sprite?.Texture ?? _texture;

    public Color GetColorAtPos(Vector2 position, Color baseColor) =>
        CornerColors.Of(_colorGradientType, baseColor, _additionalColor1, _additionalColor2, _additionalColor3).At(position.X, position.Y);

    /// <summary>Reads the source mesh again. Call it after editing that mesh in place.</summary>
    public void RebuildVerticesAndIndices() => MarkVerticesDirty();

    protected override void BuildMesh(UiMesh mesh)
    {
        if (IsMissing(_mesh)) return;
        if (!_mesh.IsReadable)
        {
            EngineLog.Error($"The mesh '{_mesh.Name}' is not readable. Enable read/write access in its import settings.", this);
            return;
        }

        var count = _mesh.Positions.Length;
        var gradient = GetGradientChannel(_mesh);
        var uv = _sprite?.OuterUv ?? new Vector4(0, 0, 1, 1);
        for (var i = 0; i < count; i++)
        {
            // Vertices past the end of the gradient channel take the plain colour.
            var color = i < gradient.Length ? GetColorAtPos(gradient[i], Color) : Color;
            // Mesh colours count only when there is exactly one per vertex.
            if (_mesh.Colors.Length == count) color *= Color.From(_mesh.Colors[i]);
            var own = i < _mesh.Uv0.Length ? _mesh.Uv0[i] : Vector2.Zero;
            // Squeezes the range 0 to 1 into the sprite's part of its texture: between 0.25 and
            // 0.5, an own coordinate of 0.5 becomes 0.375.
            var mapped = new Vector2(uv.X, uv.Y) + new Vector2(uv.Z - uv.X, uv.W - uv.Y) * own;
            mesh.AddVertex(new UiVertex(_mesh.Positions[i], color, mapped, _mesh.Uv1.Length == count ? _mesh.Uv1[i] : Vector2.Zero));
        }

        // All parts go into one mesh. Indices that do not complete a triangle are dropped: 7
        // indices give two triangles.
        foreach (var indices in _mesh.Parts)
            for (var i = 0; i + 2 < indices.Length; i += 3)
                mesh.AddTriangle(indices[i], indices[i + 1], indices[i + 2]);
    }

    private Vector2[] GetGradientChannel(Mesh source) => _colorGradientSource switch
    {
        ColorGradientSource.Uv2 => source.Uv1,
        ColorGradientSource.Uv3 => source.Uv2,
        ColorGradientSource.Uv4 => source.Uv3,
        _ => source.Uv0,
    };
}
