using System.Numerics;
using Korvex.Engine.Sound;

namespace Korvex.Engine.Tests.Sound;

public sealed class AudioSourceTests
{
    [Theory]
    [InlineData(1, false, 0, 2)]
    [InlineData(2, false, 0, 1)]
    [InlineData(1, false, 1.5f, 0.5f)]
    [InlineData(1, true, 0, 1000)]
    public void Without_a_sound_device_it_ends_on_time(float pitch, bool loops, float from, float seconds)
    {
        using var scene = new SoundScene(isHeard: false);
        var source = SoundScene.Steady(2);
        (source.Pitch, source.Loops, source.Position) = (pitch, loops, from);
        source.Play();
        scene.Host.Run();

        scene.Host.Run((int)(MathF.Min(seconds, 100) * 50) - 1, 0.02f);
        Assert.True(source.IsPlaying);

        scene.Host.Run(1, 0.02f);
        Assert.Equal(loops, source.IsPlaying);
    }

    [Fact]
    public void It_goes_on_where_it_was_paused_and_begins_anew_after_its_end()
    {
        using var scene = new SoundScene();
        var source = SoundScene.Steady(1);
        source.Play();
        scene.ComputeGains(0.41f);
        source.Pause();
        Assert.Equal(0, scene.ComputeGains(1)[^1]);
        Assert.Equal(0.4f, source.Position, 3);

        source.Play();
        scene.ComputeGains(0.6f);
        Assert.True(source.IsPlaying);
        scene.ComputeGains(0.02f);
        Assert.False(source.IsPlaying);

        source.Play();
        Assert.Equal((true, 0), (source.IsPlaying, source.Position));
    }

    [Fact]
    public void What_is_taken_back_at_its_end_is_still_heard_whole()
    {
        using var scene = new SoundScene();
        var source = SoundScene.Steady(0.1f);
        source.Play();
        // The device has taken nothing yet.
        scene.Host.Run(11, 0.01f);
        Assert.False(source.IsPlaying);
        source.Clip = null;
        source.Owner.SetActive(false);
        scene.Host.Run(1, 0.01f);

        var heard = new float[400];
        SoundStage.Current.Mix!.Read(heard);

        Assert.Equal(200, heard.Count(static v => v > 0.49f));
    }

    [Fact]
    public void Starting_midway_stopping_and_turning_down_never_click()
    {
        using var scene = new SoundScene();
        var source = SoundScene.Steady();
        source.Position = 5;
        source.Play();
        var heard = scene.ComputeGains(0.05f).ToList();
        source.Volume = 0.1f;
        heard.AddRange(scene.ComputeGains(0.05f));
        source.Volume = 1;
        heard.AddRange(scene.ComputeGains(0.05f));
        EngineObject.Destroy(source.Owner);
        heard.AddRange(scene.ComputeGains(0.05f));

        Assert.Equal((0.5f, 0), (MathF.Round(heard.Max(), 3), heard[^1]));
        Assert.All(heard.Zip(heard.Skip(2)), static pair => Assert.True(MathF.Abs(pair.First - pair.Second) < 0.08f));
    }

    [Theory]
    [InlineData(0, 0, 5, 0.5f, 0.5f)] // near, ahead
    [InlineData(20, 0, 0, 0, 0.222f)] // right of the head
    [InlineData(-20, 0, 0, 0.222f, 0)]
    [InlineData(0, 0, -20, 0.222f, 0.222f)]
    [InlineData(0, 0, 100, 0, 0)]
    public void A_sound_comes_from_its_place(float x, float y, float z, float left, float right)
    {
        using var scene = new SoundScene();
        var ears = new SceneObject("ears").AddComponent<AudioListener>();
        ears.Transform.SetPositionAndRotation(new Vector3(100, 0, 0), Rotations.Euler(new Vector3(0, 90, 0)));
        var source = SoundScene.Steady();
        source.SpatialBlend = 1;
        (source.NearDistance, source.FarDistance) = (10, 100);
        source.Transform.Position = ears.Transform.Point(new Vector3(x, y, z));
        source.Play();

        Assert.Equal((left, right), scene.Now());

        source.SpatialBlend = 0;
        Assert.Equal((0.5f, 0.5f), scene.Now());
    }
}
