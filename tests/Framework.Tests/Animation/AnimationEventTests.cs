/*
 * Fires animation events at the components that react to them and checks what reaches other
 * objects, what is logged and what is spawned. Most tests go through Play, which builds an Actor
 * with two children, puts a single event into the clip of its animator and runs the stage just
 * past that event. The test then reads the outcome from the stage or its log, or calls further
 * controls directly. The index 0 or 1 in an argument means a child in list order, and the name
 * Spark fits both children.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Animation;
using Korvex.Engine.Graphics;
using Korvex.Quendel.Gameplay.AnimationEventHandler;
using Korvex.Quendel.Gameplay.AnimationTools;
using Korvex.Quendel.Tests.Motion;

namespace Korvex.Quendel.Tests.Animation;

public sealed class AnimationEventTests
{
    /// <summary>
    /// The shared start of the expected messages. The test data continues the type name, so "Trails
    /// - StartTrail" is compared as "AnimationEventControlTrails - StartTrail", preceded by the
    /// level and a space.
    /// </summary>
    private const string Prefix = "Korvex.Quendel.Gameplay.AnimationEventHandler.AnimationEventControl";
    private const string Parameters = "parameters: { Open: bool, Go: trigger, Count: int, Speed: float }";

    /// <summary>
    /// The two numbers are the values on the first and second child. An index reaches one child,
    /// while a name reaches both. Values that do not fit, such as "Count:x", the index -1 or the
    /// float written as "2" instead of "1.5", leave the parameter at 0 and log nothing.
    /// </summary>
    [Theory]
    [InlineData("SetBoolTrue", "0.Open", "Open", 1, 0)]
    [InlineData("ToggleBool", "Spark.Open", "Open", 1, 1)]
    [InlineData("SetTrigger", "1.Go", "Go", 0, 1)]
    [InlineData("SetFloat", "Spark.Speed:1.5", "Speed", 1.5f, 1.5f)]
    [InlineData("SetFloat", "Spark.Speed:2", "Speed", 0, 0)]
    [InlineData("SetInteger", "0.Count:3", "Count", 3, 0)]
    [InlineData("SetInteger", "0.Count:x", "Count", 0, 0)]
    [InlineData("SetBoolTrue", "-1.Open", "Open", 0, 0)]
    [InlineData("ForwardFloat", "Speed:2", "Speed", 2, 2)]
    [InlineData("ForwardInteger", "Count:2", "Count", 2, 2)]
    [InlineData("ForwardBoolTrue", "Open", "Open", 1, 1)]
    public void A_clip_sets_parameters_of_other_animators(string call, string text, string parameter, float first, float second)
    {
        // The quotes make the argument a YAML string, so that text such as 0.Open is not read as
        // another kind of value.
        using var stage = Play(call, $"\"{text}\"");

        // Actor's own animator comes first and has the same parameters, so the leading 0 proves
        // that the event did not change the animator that played it. GetFloat also reads bools,
        // triggers and integers here, with a set bool or trigger as 1.
        Assert.Equal([0, first, second], stage.Root.GetComponentsInChildren<Animator>().Select(animator => animator.GetFloat(parameter)));
        Assert.Empty(stage.Log.Lines);
    }

    /// <summary>
    /// Arguments stand as they are written in YAML, and null leaves the argument out. The lists
    /// hold two children and an empty third entry, which is why the calls for all entries complain
    /// about index 2 alone. Names are case-sensitive, as "spark" does not find Spark, and a name
    /// with braces has to appear in the message unchanged.
    /// </summary>
    [Theory]
    [InlineData("PlayPfx", "''", "Warn", "ParticleSystems - PlayPfx: Parameter string is empty!")]
    [InlineData("StopPfx", "'7'", "Warn", "ParticleSystems - StopPfx: ParticleSystems[7] is missing!")]
    [InlineData("ClearPfx", "'{x}'", "Warn", "ParticleSystems - ClearPfx: ParticleSystem '{x}' is missing!")]
    [InlineData("PausePfxAll", null, "Warn", "ParticleSystems - PausePfxAll: ParticleSystems[2] is missing!")]
    [InlineData("StartTrail", "spark", "Warn", "Trails - StartTrail: Trail 'spark' is missing!")]
    [InlineData("StopTrailAll", null, "Warn", "Trails - StopTrailAll: Trails[2] is missing!")]
    [InlineData("DestroyObject", "Dust", "Warn", "SceneObjects - DestroyObject: SceneObject 'Dust' is missing!")]
    [InlineData("SetLayer", "'1'", "Warn", "SceneObjects - SetLayer: No layer to set specified!")]
    [InlineData("SetLayer", "Dust.Water", "Warn", "SceneObjects - SetLayer: Unable to locate game object of name or index 'Dust'!")]
    [InlineData("SetLayer", "'1.32'", "Warn", "SceneObjects - SetLayer: Unable to locate valid layer for name or index '32'!")]
    [InlineData("CallEventByName", "Nope", "Info", "Scripts - CallEvent: EngineEvents[Nope] is missing!")]
    [InlineData("SetFloat", "'0.Speed:1.x'", "Error", "Animators - SetFloat: '1.x' in the event on 'Actor' is not a valid number.")]
    public void A_bad_argument_is_logged_once(string call, string? argument, string level, string message)
    {
        using var stage = Play(call, argument);

        Assert.Equal([$"{level} {Prefix}{message}"], stage.Log.Lines);
    }

    /// <summary>
    /// Both children are called Spark. Deactivating by that name leaves two children with one
    /// active, while destroying or unparenting by it leaves Actor with none.
    /// </summary>
    [Theory]
    [InlineData("DeactivateObject", 2, 1)]
    [InlineData("DestroyObject", 0, 0)]
    [InlineData("UnparentObject", 0, 0)]
    public void A_name_selects_the_first_object_to_switch_and_all_to_remove(string call, int children, int active)
    {
        using var stage = Play(call, "Spark");

        Assert.Equal((children, active), (stage["Actor"].Children.Count, stage["Actor"].Children.Count(static child => child.IsActive)));
    }

    [Fact]
    public void The_controls_reach_their_targets_and_go_with_the_handler()
    {
        // The clip calls the engine event at index 0, whose target is the Count call on Actor. The
        // direct calls that follow address the second child by index and both trails by name.
        using var stage = Play("CallEvent", "0");
        stage.First<AnimationEventControlSceneObjects>().SetLayer("1.Water");
        stage.First<AnimationEventControlParticleSystems>().PausePfx("1");
        stage.First<AnimationEventControlTrails>().StopTrail("Spark");

        Assert.Equal(1, stage.First<CallCounter>().Calls);
        // Water is layer 4, and the first child keeps layer 0 because the index 1 selects the
        // second.
        Assert.Equal([0, 4], stage["Actor"].Children.Select(static child => child.Layer));
        Assert.Equal([false, true], stage.Root.GetComponentsInChildren<ParticleSystem>().Select(static system => system.IsPaused));
        Assert.DoesNotContain(stage.Root.GetComponentsInChildren<TrailRenderer>(), static trail => trail.Enabled);

        // Destroying the handler has to take the control components with it. The stage runs on for
        // a moment before the check, so the removal need not be complete when Destroy returns.
        EngineObject.Destroy(stage.First<AnimationEventHandler>());
        stage.Run(0.1f);
        Assert.Empty(stage["Actor"].GetComponents<AnimationEventBase>());
    }

    [Theory]
    [InlineData("SpawnTemplate", "Puff")]
    [InlineData("SpawnTemplateAsChild", "Actor/Puff")]
    public void A_clip_spawns_a_template_at_the_handler(string call, string path)
    {
        using var stage = Play(call, "{ asset: Puff }");

        // The template's own position of 9, 9, 9 must give way to the handler's 1, 2, 3. The local
        // scale is 2 in both cases, also when the spawned object hangs below Actor, which is
        // itself scaled by 2.
        Assert.Equal((new Vector3(1, 2, 3), new Vector3(2)), (stage[path].Transform.Position, stage[path].Transform.LocalScale));
    }

    [Fact]
    public void A_float_transition_reaches_only_active_animators()
    {
        // The event is a filler here, since it counts a call and changes no animator parameter.
        using var stage = Play("CallEvent", "0");
        stage["Actor"].Children[0].SetActive(false);

        stage.First<AnimatorFloatTransition>().TransitionTo(3);
        // One second is well past the transition's timing value of 0.5, so the target value has
        // been reached.
        stage.Run(1);

        // Inactive animators are included so that the switched-off child shows up with its
        // unchanged 0 between Actor and the second child.
        Assert.Equal([3, 0, 3], stage.Root.GetComponentsInChildren<Animator>(includeInactive: true).Select(static animator => animator.GetFloat("Speed")));
    }

    /// <summary>Plays a clip with one event on an actor with two children of the same name, the second with an animator adapter.</summary>
    private static MotionStage Play(string call, string? argument)
    {
        var with = argument is null ? "" : ", with: " + argument;
        // The lists refer to the children as A and B, so these names must differ while the stage
        // is built. The third entry of four lists is left empty on purpose, as the tests for
        // missing entries count on index 2.
        var stage = new MotionStage(
            """
            - name: Actor
              position: [1, 2, 3]
              scale: [2, 2, 2]
              components:
              - CallCounter
              - AnimationEventHandler
              - { type: Animator, _controller: { asset: Acting } }
              - { type: AnimatorFloatTransition, _parameterName: Speed, _forwardToChildren: true, _timingValue: 0.5 }
              - { type: AnimationEventControlAnimators, _animators: [{ at: A }, { at: B }, ~] }
              - { type: AnimationEventControlSceneObjects, _sceneObjects: [{ at: A }, { at: B }, ~] }
              - { type: AnimationEventControlParticleSystems, _particleSystems: [{ at: A }, { at: B }, ~] }
              - { type: AnimationEventControlTrails, _trails: [{ at: A }, { at: B }, ~] }
              - { type: AnimationEventControlScripts, _engineEvents: [{ Name: Step, EngineEvent: [{ call: Count }] }] }
              children:
              - { name: A, components: [{ type: Animator, _controller: { asset: Rig } }, ParticleSystem, TrailRenderer] }
              - name: B
                components: [{ type: Animator, _controller: { asset: Rig } }, { type: AnimatorAdapter, _defaultAnimator: { at: . } }, ParticleSystem, TrailRenderer]
            """,
            ("Puff.template", "position: [9, 9, 9]"),
            ("Rig.animator", Parameters + "\nlayers: { Base: { start: Idle, states: { Idle: { clip: { length: 1 } } } } }"),
            ("Acting.animator", Parameters + $"\nlayers: {{ Base: {{ start: Act, states: {{ Act: {{ clip: {{ length: 1, events: [{{ at: 0.1, call: {call}{with} }}] }} }} }} }} }}"));
        // Renaming has to wait until the references to A and B are resolved, and must come before
        // the run, because the event looks up objects by the name Spark.
        foreach (var child in stage["Actor"].Children) child.Name = "Spark";
        // The event lies at 0.1 seconds in a clip of 1 second, so a run of 0.25 passes it exactly
        // once.
        stage.Run(0.25f);
        return stage;
    }
}
