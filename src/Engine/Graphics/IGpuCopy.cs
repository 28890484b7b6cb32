namespace Korvex.Engine.Graphics;

/// <summary>The GPU resources of a mesh or texture, created by the renderer on first use.</summary>
public interface IGpuCopy
{
    /// <summary>May be called from any thread: it queues the native handle, the renderer frees it on the main thread.</summary>
    void Release();
}
