using Korvex.Engine.Sound;

namespace Korvex.Engine.Tests.Sound;

/// <summary>A host whose sounds are heard at 1000 values a second, ten for each frame.</summary>
public sealed class SoundScene : IDisposable
{
    public const int Rate = 1000;

    public SoundScene(bool isHeard = true) => SoundStage.Current.Mix = isHeard ? new SoundMix(Rate) : null;

    public TestHost Host { get; } = new();

    /// <summary>A source with a steady value, so that the mix shows how loud it is.</summary>
    public static AudioSource Steady(float seconds = 10, float value = 0.5f)
    {
        var values = new float[(int)(seconds * Rate)];
        Array.Fill(values, value);
        var source = new SceneObject("source").AddComponent<AudioSource>();
        source.Clip = new AudioClip(values, 1, Rate);
        return source;
    }

    /// <summary>Runs frames and gives what was heard in the meantime: left and right in turn.</summary>
    public float[] ComputeGains(float seconds)
    {
        var heard = new List<float>();
        var block = new float[20];
        for (var i = 0; i < MathF.Round(seconds * 100); i++)
        {
            Host.Run(1, 0.01f);
            SoundStage.Current.Mix!.Read(block);
            heard.AddRange(block);
        }

        return [.. heard];
    }

    /// <summary>How loud it is on both sides once everything has settled.</summary>
    public (float Left, float Right) Now() => ComputeGains(0.05f) is [.., var left, var right] ? (MathF.Round(left, 3), MathF.Round(right, 3)) : default;

    public void Dispose() => Host.Dispose();
}
