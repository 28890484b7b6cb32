using System.Numerics;

namespace Korvex.Engine.Ui;

/// <summary>The reusable mesh of one graphic. Triangles are double-sided.</summary>
public sealed class UiMesh
{
    private UiVertex[] _vertices = new UiVertex[4];
    private int[] _indices = new int[6];

    public int VertexCount { get; private set; }

    public int IndexCount { get; private set; }

    /// <summary>Writable: an effect may move them in place.</summary>
    public Span<UiVertex> Vertices => _vertices.AsSpan(0, VertexCount);

    /// <summary>Three per triangle.</summary>
    public ReadOnlySpan<int> Indices => _indices.AsSpan(0, IndexCount);

    public void Clear() => VertexCount = IndexCount = 0;

    /// <summary>Returns the index of the new vertex.</summary>
    public int AddVertex(in UiVertex vertex)
    {
        GrowingArray.Reserve(ref _vertices, VertexCount + 1);
        _vertices[VertexCount] = vertex;
        return VertexCount++;
    }

    public int AddVertex(Vector3 position, Color32 color, Vector2 uv) => AddVertex(new UiVertex(position, color, uv));

    public void AddTriangle(int a, int b, int c)
    {
        GrowingArray.Reserve(ref _indices, IndexCount + 3);
        _indices[IndexCount++] = a;
        _indices[IndexCount++] = b;
        _indices[IndexCount++] = c;
    }

    /// <summary>Adds a quad; uv is (left, bottom, right, top).</summary>
    public void AddQuad(Rect rect, Color32 color, Vector4 uv)
    {
        var first = AddVertex(new Vector3(rect.XMin, rect.YMin, 0), color, new Vector2(uv.X, uv.Y));
        AddVertex(new Vector3(rect.XMin, rect.YMax, 0), color, new Vector2(uv.X, uv.W));
        AddVertex(new Vector3(rect.XMax, rect.YMax, 0), color, new Vector2(uv.Z, uv.W));
        AddVertex(new Vector3(rect.XMax, rect.YMin, 0), color, new Vector2(uv.Z, uv.Y));
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first + 2, first + 3, first);
    }
}
