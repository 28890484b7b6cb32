using System.Numerics;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace Korvex.Engine.Graphics;

/// <summary>
/// Reads binary glTF. That format is right-handed with counter-clockwise fronts while this world is left-handed with
/// clockwise ones: x changes its sign and each triangle swaps two corners.
/// </summary>
public static class ModelReader
{
    private const int Surfaces = 15;

    /// <param name="name">The model's.</param>
    /// <param name="bytes">The file.</param>
    /// <param name="report">Hears of what is broken in a model that can be used all the same.</param>
    /// <param name="isPrefetch">On another thread, where a model with pictures cannot get its shader.</param>
    /// <exception cref="InvalidDataException">The file is no usable model; the message says why.</exception>
    public static Model Read(string name, byte[] bytes, Action<string>? report = null, bool isPrefetch = false)
    {
        ModelRoot file;
        try
        {
            file = ModelRoot.ReadGLB(new MemoryStream(bytes), new ReadSettings { Validation = ValidationMode.TryFix });
        }
        catch (Exception exception) when (exception is not OutOfMemoryException)
        {
            // The library reports broken files by many kinds of exception, index errors among them.
            throw new InvalidDataException($"it is no readable glTF model ({exception.Message})", exception);
        }

        var meshes = new Dictionary<int, Mesh>();
        var paint = new ModelPaint(report, isPrefetch);
        var roots = (file.DefaultScene ?? file.LogicalScenes.FirstOrDefault())?.VisualChildren.ToList() ?? [];
        var template = roots.Count == 1 ? Convert(roots[0], meshes, paint) : new SceneObject(name, new Transform(), null);
        if (roots.Count != 1)
            foreach (var root in roots)
                Convert(root, meshes, paint).SetParent(template, keepWorldPlacement: false);
        if (meshes.Count == 0) throw new InvalidDataException("it holds no triangles");
        template.Name = name;
        return new Model(template, [.. meshes.Values]) { Name = name };
    }

    private static SceneObject Convert(Node node, Dictionary<int, Mesh> meshes, ModelPaint paint)
    {
        var place = node.LocalTransform.GetDecomposed();
        var made = new SceneObject(node.Name ?? "Part", new Transform(), null);
        made.Transform.LocalPosition = Mirrored(place.Translation);
        made.Transform.LocalRotation = new Quaternion(place.Rotation.X, -place.Rotation.Y, -place.Rotation.Z, place.Rotation.W);
        made.Transform.LocalScale = place.Scale;
        if (node.Mesh is { } source)
        {
            if (!meshes.TryGetValue(source.LogicalIndex, out var mesh)) meshes[source.LogicalIndex] = mesh = Convert(source, paint);
            var renderer = new MeshRenderer { Mesh = mesh };
            made.AttachComponent(renderer);
        }

        foreach (var child in node.VisualChildren) Convert(child, meshes, paint).SetParent(made, keepWorldPlacement: false);
        return made;
    }

    private static Mesh Convert(SharpGLTF.Schema2.Mesh source, ModelPaint paint)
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
            if (primitive.GetVertexAccessor("POSITION")?.AsVector3Array() is not { } points) continue;
            var first = positions.Count;
            foreach (var point in points) positions.Add(Mirrored(point));
            var indices = new List<int>();
            foreach (var (a, b, c) in primitive.GetTriangleIndices())
            {
                if (Math.Max(a, Math.Max(b, c)) >= points.Count)
                    throw new InvalidDataException($"a triangle of '{source.Name}' names a corner that does not exist");
                indices.AddRange([first + a, first + c, first + b]);
            }

            parts.Add([.. indices]);
            normals.AddRange(primitive.GetVertexAccessor("NORMAL")?.AsVector3Array().Select(Mirrored) ?? Flat(positions, indices, first));
            var color = ModelPaint.ColorOf(primitive.Material);
            colors.AddRange(primitive.GetVertexAccessor("COLOR_0")?.AsColorArray().Select(c => c * color) ?? Enumerable.Repeat(color, points.Count));
            materials.Add(paint.PictureOn(primitive, points.Count, out var places));
            uv2.AddRange(places);
            uv0.AddRange(SurfacesOf(primitive, points.Count));
            uv1.AddRange(primitive.GetVertexAccessor("TEXCOORD_1")?.AsVector2Array() ?? Enumerable.Repeat(Vector2.Zero, points.Count));
        }

        var hasPictures = materials.Exists(static m => m is not null);
        return new Mesh
        {
            Name = source.Name ?? "", Positions = [.. positions], Normals = [.. normals], Colors = [.. colors],
            Uv0 = [.. uv0], Uv1 = [.. uv1], Uv2 = hasPictures ? [.. uv2] : [], Parts = [.. parts], Materials = hasPictures ? materials : [],
        };
    }

    /// <summary>
    /// The numbers of the town's surfaces travel as texture coordinates. What other modelling programs write there are
    /// places in a picture, which would be taken for water or glass: such models are matte.
    /// </summary>
    private static IEnumerable<Vector2> SurfacesOf(MeshPrimitive primitive, int count)
    {
        var written = primitive.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array();
        return written is not null && written.All(static uv => uv.Y == 0 && uv.X >= 0 && uv.X < Surfaces && MathF.Abs(uv.X - MathF.Round(uv.X)) < 0.001f)
            ? written
            : Enumerable.Repeat(Vector2.Zero, count);
    }

    /// <summary>One direction for each corner, averaged over its triangles.</summary>
    private static Vector3[] Flat(List<Vector3> positions, List<int> indices, int first)
    {
        var normals = new Vector3[positions.Count - first];
        for (var i = 0; i < indices.Count; i += 3)
        {
            var (a, b, c) = (indices[i], indices[i + 1], indices[i + 2]);
            var normal = Vector3.Cross(positions[b] - positions[a], positions[c] - positions[a]);
            foreach (var corner in (ReadOnlySpan<int>)[a, b, c]) normals[corner - first] += normal;
        }

        for (var i = 0; i < normals.Length; i++) normals[i] = Vectors.Normalize(normals[i]);
        return normals;
    }

    private static Vector3 Mirrored(Vector3 value) => value with { X = -value.X };
}
