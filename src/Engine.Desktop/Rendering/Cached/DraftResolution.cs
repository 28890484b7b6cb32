namespace Korvex.Engine.Desktop.Rendering;

/// <summary>Chooses the resolution of a moving camera's draft, so that a frame takes about 30 ms.</summary>
internal sealed class DraftResolution
{
    private const double MostMilliseconds = 30.5;
    private const float Lowest = 0.5f;
    private const float Step = 0.05f;
    private const int SlowFramesUntilFall = 3;

    /// <summary>Keeps the resolution from going up and down all the time.</summary>
    private const int FramesUntilRise = 20;

    private int _slowFrames;
    private int _framesSinceFall = FramesUntilRise;

    /// <summary>The fraction of the full resolution.</summary>
    public float Scale { get; private set; } = 0.75f;

    /// <summary>
    /// Call after each frame. One or two slow frames, as when other programs are busy, change nothing.
    /// </summary>
    /// <param name="submission">The milliseconds for submitting triangles, which takes as long at any resolution.</param>
    /// <param name="total">The milliseconds for the whole draft. At worst, the rest grows with the number of pixels.</param>
    public void Adapt(double submission, double total)
    {
        _framesSinceFall++;
        _slowFrames = total > MostMilliseconds ? _slowFrames + 1 : 0;
        if (_slowFrames >= SlowFramesUntilFall)
        {
            Scale = Math.Max(Lowest, Scale - Step);
            _framesSinceFall = 0;
        }

        if (_slowFrames > 0 || _framesSinceFall < FramesUntilRise) return;
        var higher = Math.Min(1, Scale + Step);
        if (submission + (total - submission) * higher * higher / (Scale * Scale) < MostMilliseconds) Scale = higher;
    }
}
