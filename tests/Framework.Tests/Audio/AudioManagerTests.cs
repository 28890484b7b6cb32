/*
 * Drives the audio manager through loops, music, one-shots and soundscapes and checks sharing,
 * pooling, fades, pausing and volumes. A loop is counted by its holders: playing it again returns
 * the same id, and it ends when it has been stopped as often as it was played. Time passes only
 * when the stage is run, so calls checked without a run in between must act at once. Tests look at
 * the names of the playing clips, the sources themselves, the log or the mixed samples.
 */
using Korvex.Engine;
using Korvex.Engine.Sound;
using Korvex.Quendel.Audio.AudioManager;
using Korvex.Quendel.Audio.AudioManager.Models.Assets;

namespace Korvex.Quendel.Tests.Audio;

public sealed class AudioManagerTests : IDisposable
{
    private readonly AudioStage _stage = new("- { name: Anchor, position: [1, 2, 3] }");

    private IAudioManager Audio => _stage.Manager;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_loop_played_twice_is_one_sound_and_needs_two_stops()
    {
        var id = Audio.PlayLoop("a", 0.5f);
        Assert.Equal(id, Audio.PlayLoop("a"));
        var source = Assert.Single(_stage.Sources);
        // The clip's own volume of 0.5 times the requested 0.5 gives 0.25. The second play asks
        // for no special volume and must leave that value alone.
        Assert.Equal(("a", 0.25f, "Music", 0), (source.Clip!.Name, source.Volume, source.Group!.Name, source.Priority));

        Audio.StopLoop(id);
        Assert.Equal("a", _stage.Playing);
        Audio.StopLoop(id);
        Assert.Equal("", _stage.Playing);
    }

    [Fact]
    public void Unknown_ids_play_nothing_and_are_reported()
    {
        // An empty id is the answer when nothing was started, also when the asset exists but is of
        // another kind, as b is here.
        Assert.Equal("", Audio.PlayLoop("nope"));
        Assert.Equal("", Audio.PlaySoundscape("b"));
        Audio.PlayOneshot("gone");

        Assert.Equal(
            ["Warn Couldn't find Audio Asset with id: nope", "Warn Audio Asset with id: b is not an soundscape!", "Warn Couldn't find Audio Asset with id: gone"],
            _stage.Log);
    }

    [Fact]
    public void A_pool_grows_on_demand_and_reuses_its_sources()
    {
        var pool = _stage["Audio/Pooled Clones"];
        // The pool begins with two idle sources, so three sounds at once force it to grow by one.
        Assert.Equal(2, pool.Children.Count(static source => !source.IsActive));
        for (var round = 0; round < 2; round++)
        {
            for (var i = 0; i < 3; i++) Audio.PlayOneshot("short");
            Assert.Equal("short short short", _stage.Playing);
            _stage.Run(0.6f);
            // Three entries after the second round as well show that the sources were reused,
            // since a fourth would lengthen the list.
            Assert.Equal([false, false, false], pool.Children.Select(static source => source.IsActive));
        }
    }

    [Fact]
    public void A_fade_longer_than_its_clip_does_not_touch_the_next_sound_of_that_source()
    {
        // The clip ends long before the fade of 5 seconds does. A fade still running on its source
        // would hold the next sound there at about 0.17 instead of 1.
        Audio.PlayOneshot("short", fadeIn: 5);
        _stage.Run(0.6f);
        Audio.PlayOneshot("short");
        // Two sounds occupy both sources of the pool, so the one that had the fade is among them.
        Audio.PlayOneshot("short");
        _stage.Run(0.25f);

        Assert.Equal([1, 1], _stage.Sources.Select(static source => source.Volume));
    }

    [Fact]
    public void A_sound_follows_its_anchor_and_may_be_destroyed_with_it()
    {
        var id = Audio.PlayLoop("b", _stage["Anchor"].Transform, attach: true, fadeIn: 2);
        Audio.PlayOneshot("short", _stage["Anchor"].Transform, attach: true);
        Assert.All(_stage.Sources, source => Assert.Equal((_stage["Anchor"], 1f, 2f), (source.Owner.Parent, source.SpatialBlend, source.Transform.Position.Y)));

        // Attached sources are children of the anchor and are destroyed with it, although the
        // manager still knows the loop's id. Pausing, resuming and stopping that id must then be
        // harmless, and playing b again has to create a new sound.
        EngineObject.DestroyNow(_stage["Anchor"]);
        _stage.Run(0.1f);
        Audio.PauseLoop(id, 1);
        Audio.ResumeLoop(id, 1);
        Audio.StopLoop(id, 1);
        Audio.PlayLoop("b");

        Assert.Equal("b", _stage.Playing);
    }

    [Fact]
    public void A_loop_resumes_from_its_position_and_volume_and_is_shared_again()
    {
        // After one second the fade of 4 seconds stands at 0.25 and the position at 3, having
        // begun at 2. Neither may move during the 3 seconds of pause.
        Audio.PlayMusic("b", fadeIn: 4, musicStartTime: 2);
        _stage.Run(1);
        Audio.PauseMusic();
        _stage.Run(3);
        Assert.Equal("", _stage.Playing);

        Audio.ResumeMusic();
        // The resumed music has to count as playing again, or this call would start a second
        // source.
        Audio.PlayMusic("b", ignoreIfAlreadyPlaying: true);

        Assert.Equal(0.25f, Assert.Single(_stage.Sources).Volume, 0.02f);
        Assert.Equal(3, Audio.GetCurrentTimeOfMusic(), 0.05f);
    }

    [Fact]
    public void Resuming_all_loops_restores_the_reference_of_every_holder()
    {
        var id = Audio.PlayLoop("a");
        Audio.PlayLoop("a");
        Audio.PauseLoop(id);
        Audio.PauseLoop(id);

        // Both holders paused the loop, so resuming all must bring back two references. With just
        // one, the first stop would already silence it.
        Audio.ResumeAllLoops();
        Audio.StopLoop(id);
        Assert.Equal("a", _stage.Playing);
        Audio.StopLoop(id);
        Assert.Equal("", _stage.Playing);
    }

    [Fact]
    public void A_loop_starts_without_a_step()
    {
        var mix = SoundStage.Current.Mix = new SoundMix(8000);
        Audio.PlayLoop("b");
        _stage.Run(0.1f);

        var block = new float[400];
        mix.Read(block);

        // The block has to begin near silence and reach the full 0.5 by its end, as a jump in the
        // first sample would be heard as a click.
        Assert.InRange(block[0], 0, 0.02f);
        Assert.Equal(0.5f, block[^1], 0.002f);
    }

    [Fact]
    public void New_music_fades_in_while_the_old_fades_out()
    {
        Audio.PlayMusic("b");
        Audio.PlayMusic("a", fadeIn: 4, fadeOut: 2);
        _stage.Run(1);
        // The old music is halfway through its fade-out of 2 seconds. The new one is a quarter
        // through 4 seconds, and with its own volume of 0.5 that makes 0.125.
        Assert.Equal([0.5, 0.125], _stage.Sources.Select(static source => Math.Round(source.Volume, 3)));

        _stage.Run(1.1f);
        Assert.Equal("a", _stage.Playing);
    }

    [Theory]
    [InlineData(false, false, "b")]
    [InlineData(false, true, "")]
    [InlineData(true, false, "a")]
    [InlineData(true, true, "")]
    public void Clips_that_arrive_late_wait_for_a_resume_and_are_dropped_after_a_stop(bool isSoundscape, bool stops, string afterResume)
    {
        // Clips are held back until Deliver, so the pause or stop arrives while the sound is still
        // waiting for its clip.
        _stage.Clips.Holds = true;
        _ = isSoundscape ? Audio.PlaySoundscape("land") : Audio.PlayLoop("b");
        if (stops) Audio.StopAllSources(includeMusic: true);
        else Audio.PauseAllSources(includeMusic: true);

        _stage.Clips.Deliver();
        // 4.1 seconds is past the soundscape's first repeat, which must not sound while paused.
        // After the resume just its loop a is heard, because the wait did not run on.
        _stage.Run(4.1f);
        Assert.Equal("", _stage.Playing);

        Audio.ResumeAllSources(includeMusic: true);
        Assert.Equal(afterResume, _stage.Playing);
    }

    [Fact]
    public void Pausing_everything_can_spare_the_music_and_resuming_brings_everything_back()
    {
        Audio.PlayMusic("b");
        // The condition night picks b from the conditional asset. The second play, without a
        // condition, shares that loop, so two holders exist.
        var shared = Audio.PlayLoop("conditional", condition: "night");
        Audio.PlayLoop("conditional");
        Audio.PlaySoundscape("land");
        _stage.Run(4.1f);
        Audio.PlayOneshot("short");
        // In this list a and one short belong to the soundscape, one b is the music, the other b
        // the shared loop, and the second short is the one-shot.
        Assert.Equal("a b b short short", _stage.Playing);

        Audio.PauseAllSources(includeMusic: false);
        _stage.Run(5);
        Assert.Equal("b", _stage.Playing);

        Audio.ResumeAllSources(includeMusic: false);
        Assert.Equal("a b b short short", _stage.Playing);
        Audio.StopLoop(shared);
        _stage.Run(1);
        // One stop leaves the shared loop to its other holder, so both b remain, while the short
        // clips have run out by themselves.
        Assert.Equal("a b b", _stage.Playing);

        Audio.StopAllSources(includeMusic: true);
        // The long run shows that a stopped soundscape does not start further repeats.
        _stage.Run(3.1f);
        Assert.Equal("", _stage.Playing);
    }

    [Fact]
    public void A_soundscape_repeats_within_its_cap_and_its_waits_freeze_during_a_pause()
    {
        var id = Audio.PlaySoundscape("land", 0.5f);
        Assert.Equal(0.125f, Assert.Single(_stage.Sources).Volume);
        _stage.Run(1);
        Audio.PauseSoundscape(id);
        _stage.Run(10);
        Audio.ResumeSoundscape(id);

        // Without the pause of 10 seconds, 3.9 seconds have passed, just short of the first
        // repeat. The checks after it fall at 4.4 and 8.1 seconds, when short is heard for the
        // first and second time.
        _stage.Run(2.9f);
        Assert.Equal("a", _stage.Playing);
        _stage.Run(0.5f);
        Assert.Equal("a short", _stage.Playing);
        _stage.Run(3.7f);
        Assert.Equal("a short", _stage.Playing);
    }

    /// <summary>
    /// Conditions are compared with regard to case, so Day matches no clip, while an empty or
    /// missing condition applies no filter.
    /// </summary>
    [Theory]
    [InlineData("day", "a c")]
    [InlineData("Day", "")]
    [InlineData("", "a b c")]
    [InlineData(null, "a b c")]
    public void A_condition_selects_the_clips(string? condition, string playing)
    {
        Audio.PlayOneshot("conditional", condition: condition);

        Assert.Equal(playing, _stage.Playing);
    }

    [Fact]
    public void Weights_decide_how_often_a_clip_is_chosen_and_are_padded_to_fit()
    {
        var asset = (WeightedAudioAsset)_stage.Assets.WorkingCopyCollection!.Single(static a => a.Guid == "weighted");
        // The weights 1, 0 and 3 make c three quarters of 4000 picks, about 3000. The wide margin
        // of 250 keeps chance from failing the test, and a weight of 0 must rule b out altogether.
        var counts = Enumerable.Range(0, 4000).CountBy(_ => asset.SelectClip()!).ToDictionary();
        Assert.DoesNotContain("b", counts.Keys);
        Assert.InRange(counts["c"], 2750, 3250);

        // One weight is left for three clips. Choosing a clip fills the list with zeros, so a is
        // the only possible result.
        asset.Weights!.RemoveRange(1, 2);
        Assert.Equal("a", asset.SelectClip());
        Assert.Equal([1, 0, 0], asset.Weights);
        // The stored data keeps its three weights, as the changes above were made to the working
        // copy.
        Assert.Equal([1, 0, 3], _stage.Assets.DataCollection!.OfType<WeightedAudioAsset>().Single().Weights!);
    }

    [Fact]
    public void An_asset_is_stored_with_its_fields_in_a_fixed_order()
    {
        // Fields that are not set here show their defaults in the text, such as -1 for the mixer
        // group and 10 for the active layers. Comparing whole strings also fixes the field order.
        var asset = new SoundScapeAudioAsset(3, "Wood", "id") { AudioLayers = [new AudioLayerData { AudioClip = "owl", PlayType = PlayType.Loop }] };

        Assert.Equal(
            """{"_index":3,"_objectName":"Wood","_type":"","_guid":"id","_mixerGroup":-1,"_sourceTemplate":-1,"_volume":1,"_priority":128,"_maxActiveLayers":10,"_audioLayers":""" +
            """[{"_audioClip":"owl","_playType":1,"_frequency":{"MinRepeatTime":5,"MaxRepeatTime":10},"_percentageVolumeOffset":0,"_volume":1}]}""",
            AuthoredJson.Write(asset));
    }

    /// <summary>
    /// The volume is limited to the range from 0 to 1 and spread evenly over -50 to 0 decibels, so
    /// 0.5 becomes -25. Reading back gives the limited value, and an unknown name gives 1.
    /// </summary>
    [Theory]
    [InlineData(0.5f, -25, 0.5f)]
    [InlineData(1.7f, 0, 1)]
    [InlineData(-1, -50, 0)]
    public void Volumes_map_onto_the_decibel_range(float volume, float decibels, float readBack)
    {
        Assert.True(Audio.SetVolume("VolumeSounds", volume));

        Assert.Equal((decibels, readBack), (Audio.Mixer!.Groups[0].Level, Audio.GetVolume("VolumeSounds")));
        Assert.Equal((false, 1), (Audio.SetVolume("Missing", volume), Audio.GetVolume("Missing")));
    }

    [Fact]
    public void Frames_with_sounds_and_fades_do_not_allocate_in_the_manager_or_the_mixer()
    {
        var mix = SoundStage.Current.Mix = new SoundMix(1000);
        // A fade of 9 seconds is still running when allocations are measured.
        Audio.PlayMusic("b", fadeIn: 9);
        Audio.PlaySoundscape("land");
        Audio.PlayOneshot("a");
        // One run and one read happen before measuring, so that one-time setup is not counted
        // against the ordinary frame.
        _stage.Run(0.1f);
        var block = new float[32];
        mix.Read(block);

        Assert.Equal(0, Allocations.Of(() =>
        {
            Audio.Update();
            mix.Read(block);
        }));
    }
}
