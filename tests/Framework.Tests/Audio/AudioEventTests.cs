/*
 * Plays audio events by name through their handler, an executor or an animator state, and checks
 * which clips sound and how loudly. Stage puts a handler with the given events on an object called
 * Thing, and the audio manager behind it does the playing. Results are read from the playing
 * clips, the source volumes, the log or the mixed samples.
 */
using Korvex.Engine.Animation;
using Korvex.Engine.Sound;
using Korvex.Quendel.Audio.AudioEventHandler;

namespace Korvex.Quendel.Tests.Audio;

public sealed class AudioEventTests
{
    /// <summary>
    /// Two plays of one event need two stops, yet a single pause silences both and a single resume
    /// brings both back. The fade-out time is 0 so that the stops take effect without running the
    /// stage.
    /// </summary>
    [Theory]
    [InlineData("LoopAudioEvent", "a")]
    [InlineData("SoundScapeAudioEvent", "land")]
    public void An_event_played_twice_pauses_whole_and_ends_with_the_second_stop(string type, string asset)
    {
        using var stage = Stage($"{{ type: {type}, _name: E, _audioAssetGuid: {asset}, _fadeOutTimeInSeconds: 0 }}");
        var handler = Handler(stage);
        handler.PlayAudioEvent("E");
        handler.PlayAudioEvent("E");
        // Remembered instead of spelled out, so that the check after the resume serves both event
        // types.
        var playing = stage.Playing;

        handler.PauseAudioEvent("E");
        Assert.Equal("", stage.Playing);
        handler.ResumeLoopingAudioEvent("E");
        Assert.Equal(playing, stage.Playing);

        handler.StopAudioEvent("E");
        Assert.Equal("a", stage.Playing);
        handler.StopAudioEvent("E");
        Assert.Equal("", stage.Playing);
    }

    [Fact]
    public void Duplicate_and_missing_names_are_reported()
    {
        // The line breaks are removed because the events are inserted into a list written on one
        // line.
        using var stage = Stage("""
            { type: OneShotAudioEvent, _name: E, _audioAssetGuid: b, _overrideAssetSettings: true, _volume: 0.25 },
              { type: OneShotAudioEvent, _name: E, _audioAssetGuid: a }
            """.ReplaceLineEndings(""));
        Handler(stage).PlayAudioEvent("E");
        Handler(stage).StopAudioEvent("F");

        // The first event named E wins: clip b plays with the overriding volume of 0.25.
        Assert.Equal(("b", 0.25f), (stage.Playing, stage.Sources[0].Volume));
        Assert.Equal(
            [
                "Warn AudioEventHandler: Multiple Audio Events with the same name (E) found on object Thing! Will be ignored!",
                "Warn AudioEventHandler: Tried to fetch audio event, but F was non-existent",
            ],
            stage.Log);
    }

    [Fact]
    public void Successive_fading_takes_twice_as_long_for_the_new_music()
    {
        using var stage = Stage("{ type: MusicAudioEvent, _name: E, _audioAssetGuid: b, _transition: SuccessiveFading, _crossFadeTimeInSeconds: 2 }");
        // The 2 is a volume factor that lifts a, whose own volume is 0.5, to 1.
        stage.Manager.PlayMusic("a", 2);
        Handler(stage).PlayAudioEvent("E");
        stage.Run(1);

        // After one second the old music is halfway through its 2 seconds, at 0.5, while the new
        // one is a quarter through 4 seconds, at 0.25.
        Assert.Equal([0.5, 0.25], stage.Sources.Select(static source => Math.Round(source.Volume, 2)));
    }

    /// <summary>
    /// Loud stands at 0 decibels and Quiet at -20, so weights of 1 and 3 give -15 and a blend of
    /// 0.25 gives -5. The value -10 is the even mix set beforehand, which an unknown snapshot or a
    /// list with one entry leaves in place. The same blend inside a MultiAudioEvent is expected at
    /// the level of Loud.
    /// </summary>
    [Theory]
    [InlineData("type: SingleSnapshotAudioEvent, _snapshot: Quiet", -20)]
    [InlineData("type: SingleSnapshotAudioEvent, _snapshot: Missing", -10)]
    [InlineData("type: BlendSnapshotsAudioEvent, _snapshotZero: Loud, _snapshotOne: Quiet, _blendValue: 0.25", -5)]
    [InlineData("type: MultiAudioEvent, _audioEvents: [{ type: BlendSnapshotsAudioEvent, _snapshotZero: Loud, _snapshotOne: Quiet, _blendValue: 0.25 }]", 0)]
    [InlineData("type: MultipleWeightSnapshotAudioEvent, _snapshots: [Loud, Quiet], _snapShotWeights: [1, 3]", -15)]
    [InlineData("type: MultipleWeightSnapshotAudioEvent, _snapshots: [Quiet], _snapShotWeights: [1]", -10)]
    public void Snapshot_events_set_the_level_that_is_heard(string fields, float decibels)
    {
        using var stage = Stage($"{{ _name: E, {fields} }}", "{ type: AudioEventExecutor, _audioEventsToExecute: [E] }");
        var mix = SoundStage.Current.Mix = new SoundMix(1000);
        // The even mix has to be set before the stage runs, since the executor plays E during that
        // run and would otherwise be overruled.
        stage.Manager.TransitionToMultipleSnapshots(["Loud", "Quiet"], [1, 1], 0);
        stage.Manager.PlayLoop("b");
        stage.Run(0.1f);

        var block = new float[200];
        mix.Read(block);
        // Clip b is heard at 0.5 when the level is 0 decibels. The last sample is taken because a
        // loop ramps up at its start.
        Assert.Equal(0.5f * Decibels.ToFactor(decibels), block[^1], 0.002f);
    }

    [Fact]
    public void An_animator_state_plays_events_while_it_lasts_and_when_it_is_left()
    {
        using var stage = Stage(
            "{ type: LoopAudioEvent, _name: A, _audioAssetGuid: a, _fadeOutTimeInSeconds: 0 }, { type: OneShotAudioEvent, _name: B, _audioAssetGuid: b }",
            "{ type: Animator, _controller: { asset: Machine } }");
        stage.Run(0.1f);
        Assert.Equal("a", stage.Playing);

        // Leaving Busy ends A, which lasts as long as the state, and starts B, which is tied to
        // the exit.
        stage["Thing"].GetComponent<Animator>()!.SetTrigger("Leave");
        stage.Run(0.1f);
        Assert.Equal("b", stage.Playing);
    }

    private static AudioEventHandler Handler(AudioStage stage) => stage["Thing"].GetComponent<AudioEventHandler>()!;

    /// <summary>
    /// The second argument adds a further component to Thing. The Machine controller is part of
    /// each stage but has an effect only where an Animator refers to it.
    /// </summary>
    private static AudioStage Stage(string events, string more = "") => new(
        $"- {{ name: Thing, components: [{{ type: AudioEventHandler, _audioEvents: [{events}] }}, {more}] }}",
        ("Machine.animator", """
            parameters: { Leave: trigger }
            layers:
              Base:
                states:
                  Busy:
                    behaviours:
                    - type: AudioStateMachineBehaviour
                      _audioEventsToPlay: [{ AudioEventName: A, PlayType: WhileInState }, { AudioEventName: B, PlayType: OnExit }]
                  Idle: {}
                transitions: [{ from: Busy, to: Idle, when: Leave }]
            """));
}
