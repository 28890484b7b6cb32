using System.Collections.Concurrent;
using Korvex.Engine.Graphics;
using Raylib_cs;

namespace Korvex.Engine.Desktop.Gpu;

/// <summary>
/// Native handles that nobody needs any more. Any thread may throw one in, finalisers too; the main thread empties it
/// once a frame, because only there the graphics card may be spoken to.
/// </summary>
internal static class GpuTrash
{
    private static readonly ConcurrentQueue<(GpuHandle Kind, uint Id)> _handles = new();

    public static void Add(GpuHandle kind, uint id)
    {
        if (id != 0) _handles.Enqueue((kind, id));
    }

    public static void Empty()
    {
        while (_handles.TryDequeue(out var handle))
        {
            switch (handle.Kind)
            {
                case GpuHandle.VertexArray: Rlgl.UnloadVertexArray(handle.Id); break;
                case GpuHandle.Buffer: Rlgl.UnloadVertexBuffer(handle.Id); break;
                case GpuHandle.Texture: Rlgl.UnloadTexture(handle.Id); break;
                case GpuHandle.Framebuffer: UnloadFramebuffer(handle.Id); break;
                case GpuHandle.Program: Rlgl.UnloadShaderProgram(handle.Id); break;
                default: throw new InvalidOperationException($"Nothing frees a {handle.Kind}.");
            }
        }
    }

    // The library deletes whatever depth is attached, also one that another picture still uses.
    private static void UnloadFramebuffer(uint id)
    {
        Rlgl.FramebufferAttach(id, 0, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
        Rlgl.UnloadFramebuffer(id);
    }
}

/// <summary>What a native handle names.</summary>
internal enum GpuHandle
{
    VertexArray,
    Buffer,
    Texture,
    Framebuffer,
    Program,
}
