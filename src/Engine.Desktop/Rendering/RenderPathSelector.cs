using Korvex.Engine.Graphics;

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
/// Chooses the render path and its quality level from what a full frame costs. It starts with the cached path, whose refinement measures
/// that cost without ever blocking, and keeps checking while frames are drawn directly.
/// </summary>
internal sealed class RenderPathSelector
{
    private const double FastMilliseconds = 22;
    private const double SlowMilliseconds = 36;

    /// <summary>
    /// The first refinements draw in small steps, perhaps on a GPU that has just woken up; below this time it may still be a fast one, so
    /// measure again.
    /// </summary>
    private const double InconclusiveMilliseconds = 300;

    private const int Retries = 3;
    private const int SlowFramesUntilChange = 3;
    private const int FramesBetweenChecks = 60;

    /// <summary>The cached path looks better than direct frames below this level, unless the game itself has chosen one.</summary>
    private const int LowestReplacement = Quality.Mid;

    private int _retries;
    private int _slowFrames;
    private int _fastFrames;
    private int _uncheckedFrames;

    /// <summary>Grows whenever a level was too slow, so that the look does not keep changing. May reach infinity.</summary>
    private double _fastFramesUntilChange = 5;

    public bool IsDirect { get; private set; }

    /// <summary>The highest quality level at which direct frames are fast enough. The game may have chosen a lower one.</summary>
    public int Level { get; private set; } = Quality.High;

    /// <summary>Returns true when the measurement should be repeated at once, which costs a slow driver seconds.</summary>
    /// <param name="milliseconds">The drawing time of the whole image at the highest level.</param>
    /// <param name="gameLevel">The quality level that the game has chosen.</param>
    public bool ReportRefinement(double milliseconds, int gameLevel)
    {
        _slowFrames = _fastFrames = 0;
        Choose(HighestFitting(milliseconds, Quality.High), gameLevel);
        var isInconclusive = Level < gameLevel && milliseconds < InconclusiveMilliseconds && _retries++ < Retries;
        if (isInconclusive) IsDirect = false;
        return isInconclusive;
    }

    /// <summary>Call once for each direct frame. Timing stalls the GPU, so only some frames are timed.</summary>
    public bool ShouldTimeFrame() => _slowFrames > 0 || ++_uncheckedFrames >= FramesBetweenChecks;

    /// <param name="milliseconds">The drawing time of a direct frame at the lower one of <see cref="Level"/> and the game's level.</param>
    /// <param name="gameLevel">The quality level that the game has chosen.</param>
    public void ReportDirectFrame(double milliseconds, int gameLevel)
    {
        _uncheckedFrames = 0;
        var level = Math.Min(Level, gameLevel);
        var fitting = HighestFitting(milliseconds, level);
        _slowFrames = milliseconds > SlowMilliseconds ? _slowFrames + 1 : 0;
        _fastFrames = level < gameLevel && fitting > level ? _fastFrames + 1 : 0;
        if (_slowFrames >= SlowFramesUntilChange) _fastFramesUntilChange *= 4;
        else if (_fastFrames < _fastFramesUntilChange) return;
        _slowFrames = _fastFrames = 0;
        Choose(fitting, gameLevel);
    }

    /// <summary>Predicts the highest level that is fast enough from the drawing time at another; -1 if there is none.</summary>
    private static int HighestFitting(double milliseconds, int measuredLevel)
    {
        var millisecondsPerRead = milliseconds / Quality.Presets[measuredLevel].TextureReads;
        var level = Quality.High;
        while (level >= 0 && Quality.Presets[level].TextureReads * millisecondsPerRead >= FastMilliseconds) level--;
        return level;
    }

    private void Choose(int level, int gameLevel)
    {
        Level = level;
        IsDirect = level >= Math.Min(gameLevel, LowestReplacement);
    }
}
