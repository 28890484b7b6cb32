/*
 * Turns glTF bytes into a ModelFile, from which Read creates a named Model. Decode walks the
 * scene's nodes recursively and passes the list of converted meshes down, so that nodes sharing a
 * mesh get the same index. Each mesh merges its primitives into common vertex arrays, with one
 * index array per primitive. One ModelMaterials serves the whole decode, so its material cache
 * spans the meshes. The change of handedness needs three matching edits: mirrored vectors,
 * adjusted rotations and swapped triangle corners.
 */
using System.Numerics;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace Korvex.Engine.Graphics;

/// <summary>
/// Reads binary glTF. The format is right-handed with counter-clockwise front faces and the engine is left-handed with clockwise
/// ones, so x is negated and the winding is reversed.
/// </summary>
public static class ModelReader
{
    /// <summary>
    /// Exclusive upper bound of the ids that SurfacesOf accepts, so 0 to 14 pass.
    /// </summary>
    private const int Surfaces = 15;

    /// <param name="name">The model's name.</param>
    /// <param name="bytes">The file's contents.</param>
    /// <param name="report">Receives recoverable errors.</param>
    /// <param name="isPrefetch">True on a background thread, where a textured model cannot load its shader.</param>
    /// <exception cref="InvalidDataException">The file is invalid or unsupported.</exception>
    public static Model Read(string name, byte[] bytes, Action<string>? report = null, bool isPrefetch = false) =>
        Decode(bytes, report, isPrefetch).Create(name);

    /// <inheritdoc cref="Read"/>
    internal static ModelFile Decode(byte[] bytes, Action<string>? report, bool isPrefetch)
    {
        ModelRoot file;
        try
        {
            file = ModelRoot.ReadGLB(new MemoryStream(bytes), new ReadSettings { Validation = ValidationMode.TryFix });
        }
        catch (Exception exception) when (exception is not OutOfMemoryException)
        {
            // The library throws many different exception types for corrupt files, including index errors.
            throw new InvalidDataException($"not a valid glTF model ({exception.Message})", exception);
        }

        // The position in this list is the number a ModelNode stores, so entries may only be
        // appended. Index is the glTF mesh's own number and serves just for the lookup.
        var meshes = new List<(int Index, Mesh Mesh)>();
        var importer = new ModelMaterials(report, isPrefetch);
        // ToArray runs the lazy conversion now; the count check below would otherwise see an empty
        // list.
        var roots = (file.DefaultScene ?? file.LogicalScenes.FirstOrDefault())?.VisualChildren.Select(root => Convert(root, meshes, importer)).ToArray() ?? [];
        if (meshes.Count == 0) throw new InvalidDataException("the model has no triangles");
        // Several roots get a common parent with an identity transform, which leaves their
        // placement unchanged.
        var only = roots.Length == 1 ? roots[0] : new ModelNode("", Vector3.Zero, Quaternion.Identity, Vector3.One, null, roots);
        return new ModelFile(only, [.. meshes.Select(static entry => entry.Mesh)]);
    }

    private static ModelNode Convert(Node node, List<(int Index, Mesh Mesh)> meshes, ModelMaterials importer)
    {
        int? mesh = null;
        if (node.Mesh is { } source)
        {
            mesh = meshes.FindIndex(entry => entry.Index == source.LogicalIndex);
            if (mesh < 0)
            {
                mesh = meshes.Count;
                meshes.Add((source.LogicalIndex, Convert(source, importer)));
            }
        }

        var transform = node.LocalTransform.GetDecomposed();
        // Mirroring x keeps turns about x and reverses those about y and z: a quarter turn about
        // y, (0, 0.71, 0, 0.71), becomes (0, -0.71, 0, 0.71). Scale is the same on both sides of
        // the mirror.
        return new ModelNode(
            node.Name ?? "Part", Mirrored(transform.Translation),
            new Quaternion(transform.Rotation.X, -transform.Rotation.Y, -transform.Rotation.Z, transform.Rotation.W), transform.Scale,
            mesh, [.. node.VisualChildren.Select(child => Convert(child, meshes, importer))]);
    }

    private static Mesh Convert(SharpGLTF.Schema2.Mesh source, ModelMaterials importer)
    {
        var positions = new List<Vector3>();
        var normals = new List<Vector3>();
        var colors = new List<Vector4>();
        var uv0 = new List<Vector2>();
        var uv1 = new List<Vector2>();
        var uv2 = new List<Vector2>();
        var parts = new List<int[]>();
        var materials = new List<Material?>();
        foreach (var primitive in source.Primitives)
        {
            // A primitive without positions adds to none of the lists, which keeps parts and
            // materials paired by index.
            if (primitive.GetVertexAccessor("POSITION")?.AsVector3Array() is not { } points) continue;
            // glTF indices start at 0 in each primitive, but the arrays are shared. After a
            // primitive of 4 vertices, triangle (0, 1, 2) is stored as 4, 6, 5.
            var first = positions.Count;
            foreach (var point in points) positions.Add(Mirrored(point));
            var indices = new List<int>();
            foreach (var (a, b, c) in primitive.GetTriangleIndices())
            {
                if (Math.Max(a, Math.Max(b, c)) >= points.Count)
                    throw new InvalidDataException($"a triangle of '{source.Name}' references a vertex that does not exist");
                indices.AddRange([first + a, first + c, first + b]);
            }

            parts.Add([.. indices]);
            // Computed normals need no mirroring, because positions and indices are already
            // converted.
            normals.AddRange(primitive.GetVertexAccessor("NORMAL")?.AsVector3Array().Select(Mirrored) ?? ComputeNormals(positions, indices, first));
            var color = ModelMaterials.ColorOf(primitive.Material);
            colors.AddRange(primitive.GetVertexAccessor("COLOR_0")?.AsColorArray().Select(c => c * color) ?? Enumerable.Repeat(color, points.Count));
            materials.Add(importer.CreateTexturedMaterial(primitive, points.Count, out var uvs));
            uv2.AddRange(uvs);
            uv0.AddRange(SurfacesOf(primitive, points.Count));
            uv1.AddRange(primitive.GetVertexAccessor("TEXCOORD_1")?.AsVector2Array() ?? Enumerable.Repeat(Vector2.Zero, points.Count));
        }

        // One textured part is enough to keep both lists; its untextured neighbours then have null
        // materials and zero coordinates.
        var hasTextures = materials.Exists(static m => m is not null);
        return new Mesh
        {
            Name = source.Name ?? "",
            Positions = [.. positions],
            Normals = [.. normals],
            Colors = [.. colors],
            Uv0 = [.. uv0],
            Uv1 = [.. uv1],
            Uv2 = hasTextures ? [.. uv2] : [],
            Parts = [.. parts],
            Materials = hasTextures ? materials : [],
        };
    }

    /// <summary>
    /// The game's models store surface type ids in the first UV channel. Real texture coordinates would be misread as water or
    /// glass, so models that have them are made matte.
    /// </summary>
    private static IEnumerable<Vector2> SurfacesOf(MeshPrimitive primitive, int count)
    {
        // The check covers the whole primitive: (3, 0) on every vertex is kept, while a single
        // (0.25, 0.6) sets all its vertices to surface 0.
        var written = primitive.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array();
        return written is not null && written.All(static uv => uv.Y == 0 && uv.X >= 0 && uv.X < Surfaces && MathF.Abs(uv.X - MathF.Round(uv.X)) < 0.001f)
            ? written
            : Enumerable.Repeat(Vector2.Zero, count);
    }

    /// <summary>Computes vertex normals by averaging the adjacent face normals.</summary>
    private static Vector3[] ComputeNormals(List<Vector3> positions, List<int> indices, int first)
    {
        var normals = new Vector3[positions.Count - first];
        for (var i = 0; i < indices.Count; i += 3)
        {
            var (a, b, c) = (indices[i], indices[i + 1], indices[i + 2]);
            // The cross product's length is twice the triangle's area, so larger faces weigh more
            // in the sum.
            var normal = Vector3.Cross(positions[b] - positions[a], positions[c] - positions[a]);
            // Indices count from the start of the mesh, the result from this primitive's first
            // vertex.
            foreach (var vertex in (ReadOnlySpan<int>)[a, b, c]) normals[vertex - first] += normal;
        }

        for (var i = 0; i < normals.Length; i++) normals[i] = Vectors.Normalize(normals[i]);
        return normals;
    }

    private static Vector3 Mirrored(Vector3 value) => value with { X = -value.X };
}
