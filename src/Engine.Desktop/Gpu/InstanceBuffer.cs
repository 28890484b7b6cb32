using System.Numerics;
using Korvex.Engine.Graphics;
using Raylib_cs;

namespace Korvex.Engine.Desktop.Gpu;

/// <summary>The per-instance vertex buffers of a draw list. They grow and never shrink.</summary>
internal sealed unsafe class InstanceBuffer
{
    private int _capacity;

    public uint Placements { get; private set; }

    public uint Tints { get; private set; }

    public void Upload(DrawList list)
    {
        var count = list.PlacementCount;
        if (count == 0) return;
        if (count > _capacity)
        {
            Release();
            _capacity = Math.Max(count, 256) * 2;
            Placements = Rlgl.LoadVertexBuffer(null, _capacity * sizeof(Matrix4x4), true);
            Tints = Rlgl.LoadVertexBuffer(null, _capacity * sizeof(Vector4), true);
        }

        fixed (Matrix4x4* data = list.Placements) Rlgl.UpdateVertexBuffer(Placements, data, count * sizeof(Matrix4x4), 0);
        fixed (Vector4* data = list.Tints) Rlgl.UpdateVertexBuffer(Tints, data, count * sizeof(Vector4), 0);
    }

    public void Release()
    {
        GpuDeleteQueue.Add(GpuHandle.Buffer, Placements);
        GpuDeleteQueue.Add(GpuHandle.Buffer, Tints);
        Placements = Tints = 0;
        _capacity = 0;
    }
}
