using Korvex.Engine.Sound;

namespace Korvex.Engine.Tests.Sound;

/// <summary>A host that mixes at 1000 Hz, which is ten audio frames per 10 ms game frame.</summary>
public sealed class SoundScene : IDisposable
{
    public const int Rate = 1000;

    public SoundScene(bool hasDevice = true) => SoundStage.Current.Mix = hasDevice ? new SoundMix(Rate) : null;

    public TestHost Host { get; } = new();

    /// <summary>A source with a constant sample value, so that the output shows its gain.</summary>
    public static AudioSource ConstantSource(float seconds = 10, float value = 0.5f)
    {
        var values = new float[(int)(seconds * Rate)];
        Array.Fill(values, value);
        var source = new SceneObject("source").AddComponent<AudioSource>();
        source.Clip = new AudioClip(values, 1, Rate);
        return source;
    }

    /// <summary>Runs frames and returns the mixed output as interleaved stereo.</summary>
    public float[] Record(float seconds)
    {
        var output = new List<float>();
        var block = new float[20];
        for (var i = 0; i < MathF.Round(seconds * 100); i++)
        {
            Host.Run(1, 0.01f);
            SoundStage.Current.Mix!.Read(block);
            output.AddRange(block);
        }

        return [.. output];
    }

    /// <summary>The left and right output levels after fades have settled.</summary>
    public (float Left, float Right) Now() => Record(0.05f) is [.., var left, var right] ? (MathF.Round(left, 3), MathF.Round(right, 3)) : default;

    public void Dispose() => Host.Dispose();
}
