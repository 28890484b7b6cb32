/*
 * Builds a textured square as a GLB file in memory, reads it with ModelReader and checks in the
 * window that each colour appears in its own corner. Sign makes the file; At projects a world
 * point through the camera and reads the pixel there.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Korvex.Engine.Graphics;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;
using SkiaSharp;

namespace Korvex.Engine.Desktop.Tests;

/// <summary>Models from other modelling programs, which have textures.</summary>
public sealed class ModelPictureTests(WindowFixture window)
{
    [Fact]
    public void A_model_texture_is_not_mirrored_or_flipped() => window.Run(test =>
    {
        var camera = WindowTest.Camera(new Vector3(0, 0, -12), 0);
        var sign = new SceneObject("Sign").AddComponent<MeshRenderer>();
        sign.Mesh = ModelReader.Read("Sign", Sign()).Meshes[0];
        // The half turn brings the square's front to the camera; from behind, left and right would
        // be swapped.
        sign.Transform.LocalEuler = new Vector3(0, 180, 0);

        test.Draw();
        test.Draw();

        // The square reaches from -4 to 4, so these points are the middles of its quarters, far
        // from the edges where colours may blend.
        var (topLeft, topRight, lowerLeft) = (At(-2, 2), At(2, 2), At(-2, -2));
        Assert.True(topLeft.R > topLeft.B * 2 && topLeft.R > topLeft.G * 2, $"{topLeft}");
        Assert.True(topRight.B > topRight.R * 2, $"{topRight}");
        Assert.True(lowerLeft.G > lowerLeft.R * 2, $"{lowerLeft}");
        // The masked quarter is cut out, so the background must show exactly. The others are
        // compared by ratio, which leaves room for lighting.
        Assert.Equal(Color.Black, At(2, -2));

        Color At(float x, float y)
        {
            var place = camera.WorldToScreen(new Vector3(x, y, 0));
            return test.Pixel(new Vector2(place.X, place.Y));
        }
    });

    /// <summary>A square whose texture is red and blue above, green and transparent below.</summary>
    private static byte[] Sign()
    {
        using var picture = new SKBitmap(2, 2, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        picture.SetPixel(0, 0, SKColors.Red);
        picture.SetPixel(1, 0, SKColors.Blue);
        picture.SetPixel(0, 1, SKColors.Lime);
        picture.SetPixel(1, 1, SKColors.Transparent);
        using var data = picture.Encode(SKEncodedImageFormat.Png, 100);

        var file = ModelRoot.CreateModel();
        var node = file.UseScene("Scene").CreateNode("Sign");
        node.Mesh = file.CreateMesh("Sign");
        var primitive = node.Mesh.CreatePrimitive();
        // Two triangles of three corners, without an index. glTF counts v downwards, so the lower
        // corners have v = 1.
        Write("POSITION", DimensionType.VEC3, -4, -4, 0, 4, -4, 0, 4, 4, 0, -4, -4, 0, 4, 4, 0, -4, 4, 0);
        Write("TEXCOORD_0", DimensionType.VEC2, 0, 1, 1, 1, 1, 0, 0, 1, 1, 0, 0, 0);
        primitive.Material = file.CreateMaterial("Paint");
        primitive.Material.InitializePBRMetallicRoughness();
        primitive.Material.Alpha = AlphaMode.MASK;
        primitive.Material.FindChannel("BaseColor")!.Value.SetTexture(0, file.UseImage(new MemoryImage(data.ToArray())));
        return file.WriteGLB().ToArray();

        void Write(string attribute, DimensionType dimensions, params float[] numbers)
        {
            // The 6 passed below is the number of corners: 18 floats for positions, 12 for texture
            // coordinates.
            var accessor = file.CreateAccessor(attribute);
            accessor.SetVertexData(file.UseBufferView(MemoryMarshal.AsBytes(numbers.AsSpan()).ToArray(), 0, null, 0, BufferMode.ARRAY_BUFFER),
                0, 6, new AttributeFormat(dimensions, EncodingType.FLOAT));
            primitive.SetVertexAccessor(attribute, accessor);
        }
    }
}
