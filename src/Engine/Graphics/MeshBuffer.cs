/*
 * Collects vertices and triangles in growing lists and copies them into a Mesh with a single part.
 * Callers add vertices first and use the returned indices to add triangles or quads, since the
 * winding is worked out from stored positions and normals. Buffers can be appended to each other,
 * and equal vertices merged before the mesh is made. Merging renumbers vertices, so indices handed
 * out earlier may no longer fit.
 */
using System.Buffers;
using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>A growable builder for meshes with vertex colours.</summary>
public sealed class MeshBuffer
{
    /// <summary>
    /// The five vertex lists run in parallel: one index names the same vertex in each, so whatever
    /// adds, moves or removes a vertex must treat all five alike.
    /// </summary>
    private readonly List<Vector3> _positions = [];
    private readonly List<Vector3> _normals = [];
    private readonly List<Vector4> _colors = [];
    private readonly List<Vector2> _surfaces = [];
    private readonly List<Vector2> _details = [];
    private readonly List<int> _triangles = [];

    /// <returns>The new vertex's index.</returns>
    public int Add(Vector3 position, Vector3 normal, Color color, float surface, Vector2 details = default)
    {
        _positions.Add(position);
        _normals.Add(normal);
        _colors.Add(color.ToVector());
        _surfaces.Add(new Vector2(surface, 0f));
        _details.Add(details);
        return _positions.Count - 1;
    }

    /// <summary>Adds a triangle, choosing the winding so that it faces along its vertex normals.</summary>
    public void AddTriangle(int a, int b, int c)
    {
        var face = Vector3.Cross(_positions[b] - _positions[a], _positions[c] - _positions[a]);
        // A dot product of exactly zero keeps the order given. Swapping b and c reverses the
        // winding without changing the first corner.
        var isFlipped = Vector3.Dot(face, _normals[a] + _normals[b] + _normals[c]) < 0f;
        _triangles.Add(a);
        _triangles.Add(isFlipped ? c : b);
        _triangles.Add(isFlipped ? b : c);
    }

    /// <summary>Adds a quad from four vertices in perimeter order.</summary>
    public void AddQuad(int a, int b, int c, int d)
    {
        // Both halves share the diagonal from a to c, and each chooses its winding by itself.
        AddTriangle(a, b, c);
        AddTriangle(a, c, d);
    }

    /// <summary>Appends the contents of another buffer.</summary>
    public void Append(MeshBuffer other)
    {
        // Taken before the lists grow: with 4 vertices here, the other buffer's index 2 becomes 6.
        var first = _positions.Count;
        _positions.AddRange(other._positions);
        _normals.AddRange(other._normals);
        _colors.AddRange(other._colors);
        _surfaces.AddRange(other._surfaces);
        _details.AddRange(other._details);
        _triangles.EnsureCapacity(_triangles.Count + other._triangles.Count);
        foreach (var index in other._triangles)
            _triangles.Add(first + index);
    }

    /// <summary>
    /// Makes triangles share vertices that are equal in everything. Others cost memory, and software drivers transform each in every pass.
    /// </summary>
    public void MergeEqualVertices()
    {
        // At least twice as many slots as vertices, so probing always reaches an empty one: 5
        // vertices give 16 slots and mask 15.
        var mask = (int)BitOperations.RoundUpToPowerOf2((uint)_positions.Count * 2) - 1;
        var slots = ArrayPool<int>.Shared.Rent(mask + 1);   // an open hash table of vertices, each plus one
        var replacements = ArrayPool<int>.Shared.Rent(_positions.Count);
        // Rented arrays may hold old values, and zero has to mean an empty slot.
        Array.Clear(slots);
        var kept = 0;
        for (var vertex = 0; vertex < _positions.Count; vertex++)
        {
            var slot = _positions[vertex].GetHashCode() & mask;
            while (slots[slot] > 0 && !AreEqual(slots[slot] - 1, vertex)) slot = (slot + 1) & mask;
            if (slots[slot] == 0)
            {
                // Kept vertices are packed to the front in order of first appearance. As kept
                // never exceeds vertex, no unread vertex is overwritten.
                Move(vertex, kept);
                slots[slot] = ++kept;
            }

            replacements[vertex] = slots[slot] - 1;
        }

        for (var i = 0; i < _triangles.Count; i++) _triangles[i] = replacements[_triangles[i]];
        var merged = _positions.Count - kept;
        _positions.RemoveRange(kept, merged);
        _normals.RemoveRange(kept, merged);
        _colors.RemoveRange(kept, merged);
        _surfaces.RemoveRange(kept, merged);
        _details.RemoveRange(kept, merged);
        ArrayPool<int>.Shared.Return(slots);
        ArrayPool<int>.Shared.Return(replacements);
    }

    public Mesh ToMesh(string name) => new()
    {
        Name = name,
        Positions = [.. _positions],
        Normals = [.. _normals],
        Colors = [.. _colors],
        Uv0 = [.. _surfaces],
        Uv1 = [.. _details],
        Parts = [[.. _triangles]],
    };

    private bool AreEqual(int a, int b) =>
        _positions[a] == _positions[b] && _normals[a] == _normals[b] && _colors[a] == _colors[b] && _surfaces[a] == _surfaces[b] &&
        _details[a] == _details[b];

    private void Move(int from, int to)
    {
        _positions[to] = _positions[from];
        _normals[to] = _normals[from];
        _colors[to] = _colors[from];
        _surfaces[to] = _surfaces[from];
        _details[to] = _details[from];
    }
}
