/*
 * Generates substitute assets in code, so textures and models need no file. Loaders call Texture
 * or Model directly when decoding fails, while For picks by requested type. Both create a new
 * object on each call; a sprite request returns Sprites.Placeholder and ignores the name.
 */
using System.Numerics;
using Korvex.Engine.Ui;

namespace Korvex.Engine.Graphics;

/// <summary>Bright pink placeholders for missing or invalid assets.</summary>
public static class Placeholders
{
    public static readonly Color Color = new(1, 0, 0.8f);

    /// <summary>Returns a placeholder for a visual asset type; null for other types.</summary>
    public static EngineObject? For(Type type, string name) =>
        type == typeof(Sprite) ? Sprites.Placeholder : type == typeof(Texture) ? Texture(name) : type == typeof(Mesh) ? Model(name).Meshes[0] : null;

    public static Texture Texture(string name)
    {
        // Two squares of 4 pixels fit on each side, an even number, so the pattern continues
        // across the edges when it repeats.
        const int Size = 8;
        var pixels = new byte[Size * Size * 4];
        for (var i = 0; i < Size * Size; i++)
        {
            // An even sum of the square's row and column is dark: pixel 4 gives 0 + 1 and is
            // bright, pixel 36 gives 1 + 1 and is dark.
            var isDark = (i / Size / 4 + i % Size / 4) % 2 == 0;
            (pixels[i * 4], pixels[i * 4 + 1], pixels[i * 4 + 2], pixels[i * 4 + 3]) =
                isDark ? ((byte)40, (byte)0, (byte)32, (byte)255) : ((byte)255, (byte)0, (byte)204, (byte)255);
        }

        return new Texture(Size, Size, pixels) { Name = name, Filter = TextureFilter.Point, Repeats = true };
    }

    /// <summary>A two-metre cube with its base at the origin.</summary>
    public static Model Model(string name)
    {
        var mesh = new Mesh { Name = name };
        var (positions, normals, indices) = (new List<Vector3>(), new List<Vector3>(), new List<int>());
        // Faces do not share vertices, since each vertex carries its face's normal; six faces give
        // 24.
        foreach (var normal in (ReadOnlySpan<Vector3>)[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ])
        {
            // The cross product with the y axis is zero for the top and bottom, so these take x.
            var right = MathF.Abs(normal.Y) > 0.5f ? Vector3.UnitX : Vector3.Cross(Vector3.UnitY, normal);
            var up = Vector3.Cross(normal, right);
            var first = positions.Count;
            foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(-1, -1), (1, -1), (1, 1), (-1, 1)])
            {
                positions.Add(normal + right * x + up * y + Vector3.UnitY);
                normals.Add(normal);
            }

            indices.AddRange([first, first + 2, first + 1, first, first + 3, first + 2]);
        }

        mesh.Positions = [.. positions];
        mesh.Normals = [.. normals];
        mesh.Colors = [.. positions.Select(static _ => Color.ToVector())];
        mesh.Parts = [[.. indices]];
        var template = new SceneObject(name, new Transform(), null);
        template.AttachComponent(new MeshRenderer { Mesh = mesh });
        return new Model(template, [mesh]) { Name = name };
    }
}
