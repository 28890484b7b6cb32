using System.Numerics;
using Korvex.Engine.Graphics;
using Raylib_cs;
using Mesh = Korvex.Engine.Graphics.Mesh;

namespace Korvex.Engine.Desktop.Gpu;

/// <summary>The graphics card's copy of a mesh. Shaders read its corners at the locations of "World.glsl".</summary>
internal sealed unsafe class GpuMesh : IGpuCopy
{
    private const int Float = 0x1406;
    private const int FirstInstanceLocation = 8;
    private const int TintLocation = 12;

    private readonly List<Block> _blocks = [];
    private int _version = -1;

    ~GpuMesh() => Release();

    public void Update(Mesh mesh)
    {
        if (_version == mesh.Version) return;
        Free();
        _version = mesh.Version;
        mesh.Make();
        foreach (var block in MeshBlock.Split(mesh)) _blocks.Add(new Block(mesh, block));
        mesh.ForgetMade();
    }

    /// <summary>Draws a part once for each placement in a stretch of the buffers.</summary>
    public void Draw(int part, uint placements, uint tints, int first, int count)
    {
        foreach (var block in _blocks)
            foreach (var (owner, start, length) in block.Ranges)
            {
                if (owner != part || length == 0) continue;
                Rlgl.EnableVertexArray(block.Array);
                Rlgl.EnableVertexBuffer(placements);
                for (var row = 0; row < 4; row++)
                    Rlgl.SetVertexAttribute((uint)(FirstInstanceLocation + row), 4, Float, false, sizeof(Matrix4x4),
                        first * sizeof(Matrix4x4) + row * sizeof(Vector4));
                Rlgl.EnableVertexBuffer(tints);
                Rlgl.SetVertexAttribute(TintLocation, 4, Float, false, sizeof(Vector4), first * sizeof(Vector4));
                Rlgl.DrawVertexArrayElementsInstanced(start, length, null, count);
            }
    }

    public void Release()
    {
        Free();
        GC.SuppressFinalize(this);
    }

    private void Free()
    {
        foreach (var block in _blocks) block.Free();
        _blocks.Clear();
        _version = -1;
    }

    private sealed class Block
    {
        private readonly List<uint> _buffers = [];

        public Block(Mesh mesh, MeshBlock block)
        {
            Ranges = block.Ranges;
            Array = Rlgl.LoadVertexArray();
            Rlgl.EnableVertexArray(Array);
            Add(0, mesh.Positions, block.Corners);
            Add(1, mesh.Normals, block.Corners);
            Add(2, mesh.Colors, block.Corners);
            Add(3, mesh.Uv0, block.Corners);
            Add(4, mesh.Uv1, block.Corners);
            Add(5, mesh.Uv2, block.Corners);
            Add(6, mesh.Uv3, block.Corners);
            fixed (ushort* indices = block.Indices)
                _buffers.Add(Rlgl.LoadVertexBufferElement(indices, block.Indices.Length * sizeof(ushort), false));
            for (var location = FirstInstanceLocation; location <= TintLocation; location++)
            {
                Rlgl.EnableVertexAttribute((uint)location);
                Rlgl.SetVertexAttributeDivisor((uint)location, 1);
            }

            Rlgl.DisableVertexArray();
        }

        public uint Array { get; }

        public (int Part, int First, int Count)[] Ranges { get; }

        public void Free()
        {
            GpuTrash.Add(GpuHandle.VertexArray, Array);
            foreach (var buffer in _buffers) GpuTrash.Add(GpuHandle.Buffer, buffer);
        }

        private void Add<T>(int location, T[] values, int[]? corners) where T : unmanaged
        {
            if (values.Length == 0) return;
            var chosen = corners is null ? values : System.Array.ConvertAll(corners, c => values[c]);
            fixed (T* data = chosen) _buffers.Add(Rlgl.LoadVertexBuffer(data, chosen.Length * sizeof(T), false));
            Rlgl.SetVertexAttribute((uint)location, sizeof(T) / sizeof(float), Float, false, 0, 0);
            Rlgl.EnableVertexAttribute((uint)location);
        }
    }
}
