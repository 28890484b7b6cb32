/*
 * Plays clips of constant level and checks both the state of the source and the samples that come
 * out. Running the host advances the game's time, while Record and Now fetch output. The two can
 * drift apart, so some tests run frames without reading sound. The constant level makes gain,
 * panning and clicks readable directly from the sample values.
 */
using System.Numerics;
using Korvex.Engine.Sound;

namespace Korvex.Engine.Tests.Sound;

public sealed class AudioSourceTests
{
    /// <summary>
    /// The clip lasts 2 seconds: double pitch halves that, and starting at 1.5 leaves 0.5. The
    /// looping row is cut to 100 seconds below.
    /// </summary>
    [Theory]
    [InlineData(1, false, 0, 2)]
    [InlineData(2, false, 0, 1)]
    [InlineData(1, false, 1.5f, 0.5f)]
    [InlineData(1, true, 0, 1000)]
    public void Without_a_sound_device_it_ends_on_time(float pitch, bool loops, float from, float seconds)
    {
        using var scene = new SoundScene(hasDevice: false);
        var source = SoundScene.ConstantSource(2);
        (source.Pitch, source.Loops, source.Position) = (pitch, loops, from);
        source.Play();
        scene.Host.Run();

        // Frames of 0.02 make 50 a second. All but the last one run here, so the source must end
        // in exactly the frame that follows.
        scene.Host.Run((int)(MathF.Min(seconds, 100) * 50) - 1, 0.02f);
        Assert.True(source.IsPlaying);

        scene.Host.Run(1, 0.02f);
        Assert.Equal(loops, source.IsPlaying);
    }

    [Fact]
    public void It_resumes_after_a_pause_and_restarts_after_its_end()
    {
        using var scene = new SoundScene();
        var source = SoundScene.ConstantSource(1);
        source.Play();
        scene.Record(0.41f);
        source.Pause();
        // Only the last sample must be silent, which leaves room for a fade after the pause.
        Assert.Equal(0, scene.Record(1)[^1]);
        Assert.Equal(0.4f, source.Position, 3);

        source.Play();
        // Resuming at 0.4 leaves 0.6 of the 1 second clip, so the source must still be playing
        // here and stop within the next 0.02.
        scene.Record(0.6f);
        Assert.True(source.IsPlaying);
        scene.Record(0.02f);
        Assert.False(source.IsPlaying);

        source.Play();
        // After the end, playing starts again from 0 instead of stopping at once.
        Assert.Equal((true, 0), (source.IsPlaying, source.Position));
    }

    [Fact]
    public void A_source_recycled_at_its_end_still_plays_out()
    {
        using var scene = new SoundScene();
        var source = SoundScene.ConstantSource(0.1f);
        source.Play();
        // The device has not pulled any samples yet.
        scene.Host.Run(11, 0.01f);
        // The 0.11 seconds of frames exceed the 0.1 second clip, so the source has ended although
        // none of its sound has been read.
        Assert.False(source.IsPlaying);
        source.Clip = null;
        source.Owner.SetActive(false);
        scene.Host.Run(1, 0.01f);

        var output = new float[400];
        SoundStage.Current.Mix!.Read(output);

        // Half of the values read are at the clip's level of 0.5, so the sound outlives the
        // removal of its clip and the deactivation of its object.
        Assert.Equal(200, output.Count(static v => v > 0.49f));
    }

    [Fact]
    public void Starting_midway_stopping_and_turning_down_never_click()
    {
        using var scene = new SoundScene();
        var source = SoundScene.ConstantSource();
        source.Position = 5;
        source.Play();
        var output = scene.Record(0.05f).ToList();
        source.Volume = 0.1f;
        output.AddRange(scene.Record(0.05f));
        source.Volume = 1;
        output.AddRange(scene.Record(0.05f));
        EngineObject.Destroy(source.Owner);
        output.AddRange(scene.Record(0.05f));

        // The level peaks at 0.5 and is back at zero after the source is destroyed.
        Assert.Equal((0.5f, 0), (MathF.Round(output.Max(), 3), output[^1]));
        // Left and right samples alternate, so a distance of two compares neighbours of one
        // channel. A sudden start from 0 to 0.5 would exceed the limit.
        Assert.All(output.Zip(output.Skip(2)), static pair => Assert.True(MathF.Abs(pair.First - pair.Second) < 0.08f));
    }

    /// <summary>
    /// At a distance of 20 the level is 0.222, which equals 0.5 × 10/20 × 80/90, and at the far
    /// distance it is zero. A sound at the side is silent in the other ear, and one behind is equal
    /// in both.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 5, 0.5f, 0.5f)] // near, ahead
    [InlineData(20, 0, 0, 0, 0.222f)] // to the listener's right
    [InlineData(-20, 0, 0, 0.222f, 0)]
    [InlineData(0, 0, -20, 0.222f, 0.222f)]
    [InlineData(0, 0, 100, 0, 0)]
    public void A_3D_sound_is_panned_and_attenuated_by_its_position(float x, float y, float z, float left, float right)
    {
        using var scene = new SoundScene();
        var listener = new SceneObject("ears").AddComponent<AudioListener>();
        // The listener is moved and turned, so a result computed from world axes or from the world
        // origin would be wrong.
        listener.Transform.SetPositionAndRotation(new Vector3(100, 0, 0), Rotations.Euler(new Vector3(0, 90, 0)));
        var source = SoundScene.ConstantSource();
        source.SpatialBlend = 1;
        (source.NearDistance, source.FarDistance) = (10, 100);
        source.Transform.Position = listener.Transform.Point(new Vector3(x, y, z));
        source.Play();

        Assert.Equal((left, right), scene.Now());

        // Without spatial blend the position has no effect, not even at the far distance.
        source.SpatialBlend = 0;
        Assert.Equal((0.5f, 0.5f), scene.Now());
    }
}
