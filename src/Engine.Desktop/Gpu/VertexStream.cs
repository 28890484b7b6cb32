using Korvex.Engine.Graphics;
using Raylib_cs;

namespace Korvex.Engine.Desktop.Gpu;

/// <summary>
/// Vertices that change every frame, such as those of the UI. The layout lists the number of floats of each attribute, or
/// <see cref="Bytes"/>; shaders read them at locations 0, 1, 2 and so on.
/// </summary>
internal sealed unsafe class VertexStream<T>(params int[] layout) : IGpuCopy where T : unmanaged
{
    /// <summary>Four normalized bytes, which the shader reads as 0 to 1.</summary>
    public const int Bytes = 0;

    private const int Float = 0x1406;
    private const int UnsignedByte = 0x1401;

    private uint _array;
    private uint _vertices;
    private uint _indices;
    private int _capacity;
    private int _indexCapacity;

    public void Upload(ReadOnlySpan<T> vertices, ReadOnlySpan<ushort> indices)
    {
        if (vertices.IsEmpty || indices.IsEmpty) return;
        if (vertices.Length > _capacity || indices.Length > _indexCapacity) Allocate(vertices.Length, indices.Length);
        fixed (T* data = vertices) Rlgl.UpdateVertexBuffer(_vertices, data, vertices.Length * sizeof(T), 0);
        Rlgl.EnableVertexArray(_array);
        fixed (ushort* data = indices) Rlgl.UpdateVertexBufferElements(_indices, data, indices.Length * sizeof(ushort), 0);
        Rlgl.DisableVertexArray();
    }

    /// <summary>Draws triangles from a range of the indices with the bound program.</summary>
    public void Draw(int first, int count)
    {
        if (count <= 0) return;
        Rlgl.EnableVertexArray(_array);
        Gl.Drawing?.Invoke();
        Rlgl.DrawVertexArrayElements(first, count, null);
        Rlgl.DisableVertexArray();
    }

    public void Release()
    {
        GpuDeleteQueue.Add(GpuHandle.VertexArray, _array);
        GpuDeleteQueue.Add(GpuHandle.Buffer, _vertices);
        GpuDeleteQueue.Add(GpuHandle.Buffer, _indices);
        _array = _vertices = _indices = 0;
        _capacity = _indexCapacity = 0;
    }

    private void Allocate(int vertices, int indices)
    {
        var (capacity, indexCapacity) = (Math.Max(vertices, _capacity * 2), Math.Max(indices, _indexCapacity * 2));
        Release();
        (_capacity, _indexCapacity) = (capacity, indexCapacity);
        _array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_array);
        _vertices = Rlgl.LoadVertexBuffer(null, capacity * sizeof(T), true);
        var offset = 0;
        for (var i = 0; i < layout.Length; i++)
        {
            var isBytes = layout[i] == Bytes;
            Rlgl.SetVertexAttribute((uint)i, isBytes ? 4 : layout[i], isBytes ? UnsignedByte : Float, isBytes, sizeof(T), offset);
            Rlgl.EnableVertexAttribute((uint)i);
            offset += isBytes ? 4 : layout[i] * sizeof(float);
        }

        if (offset > sizeof(T)) throw new InvalidOperationException($"{typeof(T).Name} is smaller than its attributes.");
        _indices = Rlgl.LoadVertexBufferElement(null, indexCapacity * sizeof(ushort), true);
        Rlgl.DisableVertexArray();
    }
}
