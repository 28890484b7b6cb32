/*
 * Checks the way from files to engine data: models, images, the splitting of large meshes, and
 * shaders. Models are built in memory and read back from their bytes, while shader sources go into
 * a temporary folder of their own, because includes are resolved from files. Each test gets a new
 * folder, which Dispose deletes with its contents.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Korvex.Engine.Graphics;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;
using Material = Korvex.Engine.Graphics.Material;
using Mesh = Korvex.Engine.Graphics.Mesh;

namespace Korvex.Engine.Tests.Graphics;

public sealed class ImportTests : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("import-");

    public void Dispose() => _folder.Delete(true);

    [Fact]
    public void An_imported_model_becomes_left_handed_and_keeps_its_front_faces()
    {
        var file = ModelRoot.CreateModel();
        var node = file.UseScene("Town").CreateNode("Arm");
        // A quarter turn and then a shift along x: the shift must change its sign on import, and
        // the turn its direction.
        node.LocalTransform = Matrix4x4.CreateRotationY(MathF.PI / 2) * Matrix4x4.CreateTranslation(3, 0, 0);
        node.Mesh = file.CreateMesh("Arm");
        var primitive = node.Mesh.CreatePrimitive();
        // Counter-clockwise as seen from +z, as glTF requires.
        Write(file, primitive, "POSITION", DimensionType.VEC3, 0, 0, 0, 1, 0, 0, 0, 1, 0);
        Write(file, primitive, "TEXCOORD_0", DimensionType.VEC2, 0.3f, 0, 0.7f, 0, 3, 1);

        var model = ModelReader.Read("Arm", file.WriteGLB().ToArray());

        var mesh = model.Meshes[0];
        var (a, b, c) = (mesh.Positions[mesh.Parts[0][0]], mesh.Positions[mesh.Parts[0][1]], mesh.Positions[mesh.Parts[0][2]]);
        Assert.Equal(new Vector3(-1, 0, 0), mesh.Positions[1]);
        // Mirroring x turns the corners into (0, 0), (-1, 0), (0, 1), whose cross product has z
        // -1. Only if the reader also swaps two corners of the triangle does it come out as 1
        // again.
        Assert.Equal(1, Vector3.Cross(b - a, c - a).Z, 0.001f);
        // The file contains no normals, so this one is made by the reader and has to agree with
        // the winding.
        Assert.Equal(1, mesh.Normals[0].Z, 0.001f);
        Assert.Equal(-3, model.Template.Transform.LocalPosition.X, 0.001f);
        // In its own file the arm's tip points to -z of the parent; here too, because z keeps its sign.
        Assert.Equal(-1, Vector3.Transform(new Vector3(-1, 0, 0), model.Template.Transform.LocalRotation).Z, 0.001f);
        // The file has 0.3, 0.7 and 3 here, yet the reader is expected to store 0 for each.
        Assert.All(mesh.Uv0, static uv => Assert.Equal(0, uv.X));
    }

    [Fact]
    public void Corrupt_models_and_images_are_rejected()
    {
        // The two readers report failure differently: the model reader throws, the image reader
        // returns null.
        Assert.Throws<InvalidDataException>(() => ModelReader.Read("Broken", [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13]));
        Assert.Null(ImageReader.Read([137, 80, 78, 71, 0, 0]));
    }

    [Fact]
    public void Large_meshes_are_split_without_losing_a_triangle()
    {
        const int Side = 300;
        // A flat grid of 301 x 301 = 90,601 vertices, with one triangle in each of its 90,000
        // squares; vertex i lies at x = i % 301, z = i / 301.
        var mesh = new Mesh { Positions = new Vector3[(Side + 1) * (Side + 1)] };
        var triangles = new List<int>();
        for (var i = 0; i < mesh.Positions.Length; i++) mesh.Positions[i] = new Vector3(i % (Side + 1), 0, i / (Side + 1));
        for (var z = 0; z < Side; z++)
            for (var x = 0; x < Side; x++)
                triangles.AddRange([z * (Side + 1) + x, (z + 1) * (Side + 1) + x, z * (Side + 1) + x + 1]);
        mesh.Parts = [[.. triangles], [5, 6, 7]];

        var (indices, chunks) = MeshChunks.Split(mesh);

        Assert.True(chunks.Length > 16);
        // Splitting may reorder triangles, so both sides are sorted; the order of corners within a
        // triangle still counts, since it decides which side is the front. Taking threes across
        // chunks also requires each chunk to hold whole triangles.
        Assert.Equal(triangles.Chunk(3).Select(static t => (t[0], t[1], t[2])).Order(),
            chunks.Where(static c => c.Part == 0).SelectMany(IndicesOf).Chunk(3).Select(static t => (t[0], t[1], t[2])).Order());
        Assert.All(chunks[..^1], chunk => Assert.True(IndicesOf(chunk).All(i => chunk.Bounds!.Value.Contains(mesh.Positions[i]))));
        Assert.Equal([5, 6, 7], IndicesOf(chunks.Single(static c => c.Part == 1)));

        // A shader may lift the vertices as far as the explicit bounds say.
        mesh.Bounds = new Bounds(Vector3.Zero, new Vector3(Side, 50, Side));
        // The grid is flat at height 0 and the explicit bounds reach 50, so each chunk must grow
        // by 50 upwards but not sideways, or culling by chunk would lose its use.
        Assert.Equal(
            chunks[..^1].Select(static chunk => chunk.Bounds?.Max + new Vector3(0, 50, 0)),
            MeshChunks.Split(mesh).Chunks[..^1].Select(static chunk => chunk.Bounds?.Max));

        IEnumerable<int> IndicesOf(MeshChunk chunk) => indices.Skip(chunk.First).Take(chunk.Count);
    }

    [Fact]
    public void A_shader_declares_its_properties_and_errors_name_file_and_line()
    {
        // The included file has to exist before the shader is read, as the reader looks it up
        // beside the shader.
        Write("Part.glsl", "float half_of(float x) { return x / 2.0; }\n");
        var path = Write("Node.shader", """
            #include "Part.glsl"
            #pragma property _Mode Int 2 "KeywordEnum(Off,On)" "Space"
            #pragma property _ColorOverlay Color 0 0 0 0
            #pragma keyword _LINES_ON
            void main() {}
            """);

        var shader = ShaderReader.Read("Node", path);
        Assert.Equal(["KeywordEnum(Off,On)", "Space"], shader.Find("_Mode")!.Attributes);
        // A new material starts with the default that the shader declares.
        Assert.Equal(2, new Material(shader).Values.GetInt("_Mode"));
        Assert.Equal(["_LINES_ON"], shader.Keywords);
        Assert.Contains("half_of", shader.Source(ShaderStage.Vertex, []));

        Write("Node.shader", "\n#pragma property _Mode Integer 2\n");
        Assert.StartsWith("Node.shader, line 2:", Assert.Throws<InvalidDataException>(() => ShaderReader.Read("Node", path)).Message);
    }

    [Fact]
    public void A_compiler_message_names_the_included_file_and_the_line_after_a_skipped_include()
    {
        Write("Part.glsl", "float half_of(float x) { return x / 2.0; }\n");
        var path = Write("Node.shader", "#ifdef DETAILED\n#include \"Part.glsl\"\n#endif\nvoid main() {}\n");

        var text = ShaderReader.Read("Node", path).Text;

        Assert.Contains("#endif\n#line 4 1\nvoid main", text);
        // Sources are numbered in the text, here 1 for the shader and 2 for the include, so 2:1
        // becomes Part.glsl:1 while the 12 in brackets is left alone.
        Assert.Equal("ERROR: Part.glsl:1: 'x', Node.shader:4(12)", ShaderReader.NameFiles("ERROR: 2:1: 'x', 1:4(12)", text));
    }

    /// <summary>
    /// Stores the numbers as tightly packed floats for exactly three vertices, so it needs nine
    /// numbers for VEC3 and six for VEC2.
    /// </summary>
    private static void Write(ModelRoot file, MeshPrimitive primitive, string attribute, DimensionType dimensions, params float[] numbers)
    {
        var view = file.UseBufferView(MemoryMarshal.AsBytes(numbers.AsSpan()).ToArray(), 0, null, 0, BufferMode.ARRAY_BUFFER);
        var accessor = file.CreateAccessor(attribute);
        accessor.SetVertexData(view, 0, 3, new AttributeFormat(dimensions, EncodingType.FLOAT));
        primitive.SetVertexAccessor(attribute, accessor);
    }

    private string Write(string name, string text)
    {
        var path = Path.Combine(_folder.FullName, name);
        File.WriteAllText(path, text);
        return path;
    }
}
