namespace Korvex.Engine.Desktop.Rendering;

/// <summary>How the world is rendered to the window.</summary>
public enum RenderPath
{
    /// <summary>Chosen from measured drawing times.</summary>
    Auto,

    /// <summary>Every frame is drawn in full.</summary>
    Direct,

    /// <summary>The static world is cached and refined over several frames.</summary>
    Cached,
}

/// <summary>
/// Chooses the render path from what a full frame costs. It starts with the cached path, whose refinement measures that cost
/// without ever blocking, and keeps checking while frames are drawn directly.
/// </summary>
internal sealed class RenderPathSelector
{
    private const double FastMilliseconds = 22;
    private const double SlowMilliseconds = 36;

    /// <summary>
    /// The first refinements include shader compilation and small steps; below this time the GPU may still be a fast one, so
    /// measure again.
    /// </summary>
    private const double InconclusiveMilliseconds = 300;

    private const int Retries = 3;
    private const int SlowFramesUntilCached = 3;
    private const int FramesBetweenChecks = 60;

    private int _retries;
    private int _slowFrames;
    private int _uncheckedFrames;

    public bool IsDirect { get; private set; }

    /// <summary>Returns true when the measurement should be repeated at once, which costs a slow driver seconds.</summary>
    /// <param name="milliseconds">The drawing time of the whole image.</param>
    /// <param name="share">How much of it a direct frame would take, at the quality level that the game has chosen.</param>
    public bool ReportRefinement(double milliseconds, double share)
    {
        IsDirect = milliseconds * share < FastMilliseconds;
        _slowFrames = 0;
        return !IsDirect && milliseconds < InconclusiveMilliseconds && _retries++ < Retries;
    }

    /// <summary>Call once for each direct frame. Timing stalls the GPU, so only some frames are timed.</summary>
    public bool ShouldTimeFrame() => _slowFrames > 0 || ++_uncheckedFrames >= FramesBetweenChecks;

    public void ReportDirectFrame(double milliseconds)
    {
        _uncheckedFrames = 0;
        _slowFrames = milliseconds > SlowMilliseconds ? _slowFrames + 1 : 0;
        if (_slowFrames >= SlowFramesUntilCached) IsDirect = false;
    }
}
