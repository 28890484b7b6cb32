/*
 * Turns a finished bench into one .glb file: a root node with the main mesh and a child node for
 * each moving part. Write runs the steps. AddMesh copies a bench's vertices, mirrored, into one
 * interleaved buffer, AddIndices stores its triangles, and saving comes last, when the nodes are
 * attached. Positions, normals and pivots must all go through Mirrored, or parts and shading would
 * no longer match.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Korvex.ModelMaker.Meshes;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;

namespace Korvex.ModelMaker.Workshop;

/// <summary>
/// Writes a model as binary glTF. glTF is right-handed with counter-clockwise front faces, the game left-handed with clockwise
/// ones, so x is negated and each triangle's winding is reversed. The importer undoes both.
/// </summary>
public static class GlbFile
{
    public static void Write(string path, string name, Workbench bench)
    {
        var model = ModelRoot.CreateModel();
        var root = model.UseScene(name).CreateNode(name);
        root.Mesh = AddMesh(model, name, bench);
        foreach (var part in bench.MovingParts)
        {
            // The part's vertices are relative to its pivot, so the node's translation alone puts
            // it in place.
            var node = root.CreateNode(part.Name);
            node.LocalTransform = Matrix4x4.CreateTranslation(Mirrored(part.Pivot));
            node.Mesh = AddMesh(model, part.Name, part.Bench);
        }
        model.SaveGLB(path);
    }

    private static Mesh AddMesh(ModelRoot model, string name, MeshBuilder builder)
    {
        var vertices = builder.Vertices
            .Select(vertex => vertex with { Position = Mirrored(vertex.Position), Normal = Vector3.Normalize(Mirrored(vertex.Normal)) })
            .ToArray();
        // The five attributes below take 14 floats, or 56 bytes, at offsets 0, 12, 24, 40 and 48.
        // A change to the vertex's fields needs the same change in those calls.
        var stride = Marshal.SizeOf<Vertex>();
        var view = model.UseBufferView(
            MemoryMarshal.AsBytes(vertices.AsSpan()).ToArray(), 0, null, stride, BufferMode.ARRAY_BUFFER);

        var mesh = model.CreateMesh(name);
        var primitive = mesh.CreatePrimitive();
        var offset = 0;
        AddAttribute("POSITION", DimensionType.VEC3, 3);
        AddAttribute("NORMAL", DimensionType.VEC3, 3);
        AddAttribute("COLOR_0", DimensionType.VEC4, 4);
        AddAttribute("TEXCOORD_0", DimensionType.VEC2, 2);
        AddAttribute("TEXCOORD_1", DimensionType.VEC2, 2);
        primitive.SetIndexAccessor(AddIndices(model, builder.Indices, vertices.Length));
        return mesh;

        // The attributes are interleaved in the order of the vertex's fields.
        void AddAttribute(string attribute, DimensionType dimensions, int floats)
        {
            var accessor = model.CreateAccessor(attribute);
            accessor.SetVertexData(view, offset, vertices.Length, new AttributeFormat(dimensions, EncodingType.FLOAT));
            primitive.SetVertexAccessor(attribute, accessor);
            offset += floats * sizeof(float);
        }
    }

    private static Accessor AddIndices(ModelRoot model, IReadOnlyList<int> indices, int vertices)
    {
        // 65535 vertices still pass, as their highest index is 65534. glTF reserves index 65535
        // for primitive restart.
        if (vertices > ushort.MaxValue)
            throw new InvalidOperationException($"{vertices} vertices are too many for 16-bit indices.");
        var swapped = new ushort[indices.Count];
        // Corners 0, 1, 2 become 0, 2, 1. An index count that is not a multiple of three throws in
        // the last round.
        for (var i = 0; i < swapped.Length; i += 3)
            (swapped[i], swapped[i + 1], swapped[i + 2]) = ((ushort)indices[i], (ushort)indices[i + 2], (ushort)indices[i + 1]);
        var view = model.UseBufferView(
            MemoryMarshal.AsBytes(swapped.AsSpan()).ToArray(), 0, null, 0, BufferMode.ELEMENT_ARRAY_BUFFER);
        var accessor = model.CreateAccessor("Indices");
        accessor.SetIndexData(view, 0, swapped.Length, IndexEncodingType.UNSIGNED_SHORT);
        return accessor;
    }

    /// <summary>
    /// Subtracting from zero keeps x = 0 at 0, where a minus sign would give -0.
    /// </summary>
    private static Vector3 Mirrored(Vector3 value) => value with { X = 0 - value.X };
}
