using System.Numerics;
using Korvex.Engine.Assets;
using SharpGLTF.Schema2;

namespace Korvex.Engine.Graphics;

/// <summary>
/// Imports the material colours and textures of externally made models. The game's own models use vertex colours and need
/// neither.
/// </summary>
internal sealed class ModelMaterials(Action<string>? report, bool isPrefetch)
{
    private readonly Dictionary<int, Material> _materials = [];

    /// <summary>A material's base colour, converted from linear to sRGB.</summary>
    public static Vector4 ColorOf(SharpGLTF.Schema2.Material? material)
    {
        if (material?.FindChannel("BaseColor") is not { } channel) return Vector4.One;
        var color = channel.Color;
        return new Vector4(MathF.Pow(color.X, 1 / 2.2f), MathF.Pow(color.Y, 1 / 2.2f), MathF.Pow(color.Z, 1 / 2.2f), color.W);
    }

    /// <summary>Creates a town material with this primitive's base colour texture; null if it has none.</summary>
    /// <param name="primitive">The glTF primitive.</param>
    /// <param name="count">Its vertex count.</param>
    /// <param name="uvs">Its texture coordinates, with v flipped from glTF's top-down convention.</param>
    public Material? CreateTexturedMaterial(MeshPrimitive primitive, int count, out IEnumerable<Vector2> uvs)
    {
        uvs = Enumerable.Repeat(Vector2.Zero, count);
        if (primitive.Material?.FindChannel("BaseColor") is not { Texture.PrimaryImage: { } image } channel ||
            primitive.GetVertexAccessor($"TEXCOORD_{channel.TextureCoordinate}")?.AsVector2Array() is not { } source) return null;
        uvs = source.Select(static uv => new Vector2(uv.X, 1 - uv.Y));
        if (_materials.TryGetValue(primitive.Material.LogicalIndex, out var known)) return known;
        if (isPrefetch) throw new PrefetchAbortedException();
        var material = new Material(StandardShaders.Town) { Name = primitive.Material.Name ?? "" };
        material.Keywords.Add("PICTURE");
        material.Values.SetTexture("_MainTex", Read(image, primitive.Material));
        return _materials[primitive.Material.LogicalIndex] = material;
    }

    private Texture Read(SharpGLTF.Schema2.Image image, SharpGLTF.Schema2.Material material)
    {
        if (ImageReader.Read(image.Content.Content.ToArray()) is not { Pixels: { } pixels } texture)
        {
            report?.Invoke($"the texture of material '{material.Name}' is not a valid image");
            return Placeholders.Texture(material.Name ?? "");
        }

        // The shader discards transparent texels, so force opaque materials to full alpha.
        if (material.Alpha == AlphaMode.OPAQUE)
            for (var i = 3; i < pixels.Length; i += 4)
                pixels[i] = byte.MaxValue;
        (texture.Filter, texture.Repeats) = (TextureFilter.Mipmapped, true);
        return texture;
    }
}
