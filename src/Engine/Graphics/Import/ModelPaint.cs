using System.Numerics;
using Korvex.Engine.Assets;
using SharpGLTF.Schema2;

namespace Korvex.Engine.Graphics;

/// <summary>
/// Colours and pictures that other modelling programs put on a model. The town's own models paint their corners and need
/// neither.
/// </summary>
internal sealed class ModelPaint(Action<string>? report, bool isPrefetch)
{
    private readonly Dictionary<int, Material> _materials = [];

    /// <summary>A material's plain colour, as it looks on the screen instead of linear.</summary>
    public static Vector4 ColorOf(SharpGLTF.Schema2.Material? material)
    {
        if (material?.FindChannel("BaseColor") is not { } channel) return Vector4.One;
        var color = channel.Color;
        return new Vector4(MathF.Pow(color.X, 1 / 2.2f), MathF.Pow(color.Y, 1 / 2.2f), MathF.Pow(color.Z, 1 / 2.2f), color.W);
    }

    /// <summary>The town's look with the picture of this part; null without a picture.</summary>
    /// <param name="primitive">The part.</param>
    /// <param name="count">How many corners it has.</param>
    /// <param name="places">Where each corner lies in the picture, which stands on its head in that format.</param>
    public Material? PictureOn(MeshPrimitive primitive, int count, out IEnumerable<Vector2> places)
    {
        places = Enumerable.Repeat(Vector2.Zero, count);
        if (primitive.Material?.FindChannel("BaseColor") is not { Texture.PrimaryImage: { } image } channel ||
            primitive.GetVertexAccessor($"TEXCOORD_{channel.TextureCoordinate}")?.AsVector2Array() is not { } written) return null;
        places = written.Select(static uv => new Vector2(uv.X, 1 - uv.Y));
        if (_materials.TryGetValue(primitive.Material.LogicalIndex, out var known)) return known;
        if (isPrefetch) throw new PrefetchAbortedException();
        var material = new Material(StandardShaders.Town) { Name = primitive.Material.Name ?? "" };
        material.Keywords.Add("PICTURE");
        material.Values.SetTexture("_MainTex", Read(image, primitive.Material));
        return _materials[primitive.Material.LogicalIndex] = material;
    }

    private Texture Read(SharpGLTF.Schema2.Image image, SharpGLTF.Schema2.Material material)
    {
        if (PictureReader.Read(image.Content.Content.ToArray()) is not { Pixels: { } pixels } picture)
        {
            report?.Invoke($"the picture of its material '{material.Name}' is not readable");
            return Placeholders.Texture(material.Name ?? "");
        }

        // The shader cuts holes where a picture is see-through, which solid materials do not want.
        if (material.Alpha == AlphaMode.OPAQUE)
            for (var i = 3; i < pixels.Length; i += 4)
                pixels[i] = byte.MaxValue;
        (picture.Filter, picture.Repeats) = (TextureFilter.Mipmapped, true);
        return picture;
    }
}
