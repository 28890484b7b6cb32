namespace Korvex.Engine.Graphics;

/// <summary>The graphics card's copy of a mesh or picture, made by the renderer at the first draw.</summary>
public interface IGpuCopy
{
    /// <summary>May be called from any thread: it queues the native handle, the renderer frees it on the main thread.</summary>
    void Release();
}
