using Korvex.Engine.Desktop.Rendering;

namespace Korvex.Engine.Desktop.Tests;

public sealed class DraftResolutionTests
{
    /// <param name="submission">The milliseconds that triangles take at any resolution.</param>
    /// <param name="pixels">The milliseconds that all pixels take at full resolution.</param>
    /// <param name="slowFrames">How many frames of ten take 10 ms more, because other programs are busy.</param>
    /// <param name="expected">The resolution after the first 200 frames.</param>
    [Theory]
    [InlineData(20, 12, 0, 0.9f)]
    [InlineData(20, 12, 2, 0.9f)]
    [InlineData(2, 8, 0, 1f)]
    [InlineData(0, 60, 0, 0.7f)]
    [InlineData(40, 20, 0, 0.5f)]
    public void Settles_at_what_the_machine_can_draw(double submission, double pixels, int slowFrames, float expected)
    {
        var resolution = new DraftResolution();

        for (var frame = 0; frame < 400; frame++)
        {
            var spent = submission + (frame % 10 < slowFrames ? 10 : 0);
            resolution.Adapt(spent, spent + pixels * resolution.Scale * resolution.Scale);
            if (frame > 200) Assert.Equal(expected, resolution.Scale, 0.01f);
        }
    }
}
