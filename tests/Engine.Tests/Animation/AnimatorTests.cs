/*
 * Checks how an Animator moves between states, blends, fires events and writes values into a
 * component, using controllers built in code. Make puts a Panel and an Animator on one object,
 * Popup supplies a controller with a hidden and a visible state, and Jump switches between them
 * without a blend. Tests then advance time through the host's frames or through Update, and read
 * the result from the panel's fields, its transform and the calls it received.
 */
using System.Numerics;
using Korvex.Engine.Animation;

namespace Korvex.Engine.Tests;

public sealed class AnimatorTests
{
    /// <summary>
    /// The animated target. Clips address its private fields by name, as in "Panel._alpha", so
    /// renaming a field or the class means changing those strings too.
    /// </summary>
    private sealed class Panel : Component
    {
        /// <summary>
        /// The authored values differ from the 0 and 1 that the clips hold, so a test can tell an
        /// untouched field from an animated one.
        /// </summary>
        [Authored] private float _alpha = 0.5f;
        [Authored] private int _step = 7;

        public float Alpha => _alpha;

        public int Step => _step;

        public int Animated { get; private set; }

        public List<string> Received { get; } = [];

        /// <summary>
        /// Called by name from the clip events in Popup, with the event's text as its argument.
        /// Finish is the counterpart for an event without one.
        /// </summary>
        public void Say(string word) => Received.Add(word);

        public void Finish() => Received.Add("end");

        protected internal override void OnValuesAnimated() => Animated++;
    }

    /// <summary>
    /// One key is enough for a constant: the curve gives the same value at every time.
    /// </summary>
    private static ClipCurve Hold(string target, float value) => new(target, new Curve(new CurveKey(0, value)));

    private static AnimationClip Clip(string name, float length, ClipCurve[] curves, params ClipEvent[] events) =>
        new(name, length, false, curves, events);

    private static AnimatorTransition Transition(string? from, string to, float seconds, params AnimatorCondition[] conditions) =>
        new(from, to, conditions, seconds);

    private static readonly AnimatorCondition _visible = new("Visible", AnimatorTest.Is);
    private static readonly AnimatorCondition _notVisible = new("Visible", AnimatorTest.IsNot);
    /// <summary>
    /// Done depends on the clip having ended and not on a parameter, hence the empty name.
    /// </summary>
    private static readonly AnimatorCondition _done = new("", AnimatorTest.Done);

    /// <summary>
    /// Each state can be reached in two ways: at once by a trigger, from whichever state is
    /// current, or over 0.2 seconds by the bool. The trigger transitions stand first, and tests
    /// that use Jump rely on the instant one being taken when both match. The hidden clip leaves
    /// the Y position alone, which the tests on blending and on authored values need.
    /// </summary>
    private static AnimatorController Popup(params AnimatorState[] more) => new("Popup",
        [
            new("Visible", AnimatorParameterKind.Bool), new("SetVisible", AnimatorParameterKind.Trigger),
            new("SetHidden", AnimatorParameterKind.Trigger), new("Progress", AnimatorParameterKind.Float),
        ],
        [
            new("Base", "Hidden",
                [
                    new("Hidden", Clip("hidden", 0, [Hold("Panel._alpha", 0)]), "Hidden"),
                    new("Visible", Clip("shown", 1, [Hold("Panel._alpha", 1), Hold("Transform.LocalPosition.Y", 8)],
                        new ClipEvent(0.5f, "Say", "half"), new ClipEvent(1, "Finish")), "Visible"),
                    .. more,
                ],
                [
                    Transition(null, "Visible", 0, new AnimatorCondition("SetVisible", AnimatorTest.Is)),
                    Transition(null, "Hidden", 0, new AnimatorCondition("SetHidden", AnimatorTest.Is)),
                    Transition("Hidden", "Visible", 0.2f, _visible), Transition("Visible", "Hidden", 0.2f, _notVisible),
                ]),
        ]);

    private static (Animator Animator, Panel Panel) Make(AnimatorController controller)
    {
        var owner = new SceneObject("panel");
        var panel = owner.AddComponent<Panel>();
        var animator = owner.AddComponent<Animator>();
        animator.Controller = controller;
        return (animator, panel);
    }

    /// <summary>
    /// Sets the bool along with the trigger, because the two must agree. With the trigger alone,
    /// the panel would arrive in Visible while the bool is still false, and the transition on
    /// _notVisible would lead it back to Hidden.
    /// </summary>
    private static void Jump(Animator animator, bool visible)
    {
        animator.SetBool("Visible", visible);
        animator.SetTrigger(visible ? "SetVisible" : "SetHidden");
    }

    [Fact]
    public void A_missing_parameter_is_logged_once_by_name()
    {
        using var host = new TestHost();
        var (animator, _) = Make(Popup());

        animator.SetBool("Visible", true);
        // The first attempt passes a hash, yet the message has to spell the name. The second
        // passes the text and must not be logged again.
        animator.SetTrigger(AnimatorNames.Hash("Vissible"));
        animator.SetTrigger("Vissible");

        Assert.Contains("Popup has no parameter 'Vissible'", Assert.Single(host.Log.Errors));
    }

    [Fact]
    public void A_transition_blends_and_the_source_state_stays_current_until_it_ends()
    {
        using var host = new TestHost();
        var (animator, panel) = Make(Popup());
        host.Run();
        Assert.Equal(0, panel.Alpha);

        animator.SetBool("Visible", true);
        // Starts the transition without using up time, so the frames that follow measure the blend
        // alone. Five of them cover half of its 0.2 seconds, at 0.02 seconds each.
        animator.Update(0);
        host.Run(5);
        Assert.True(animator.GetCurrentState(0).IsTag("Hidden"));
        Assert.Equal(0.5f, panel.Alpha, 3);
        // The hidden clip has no curve for Y, so the blend starts from the authored 0 and is at 4
        // halfway to 8.
        Assert.Equal(4, panel.Transform.Position.Y, 3);
        // Eleven frames make 0.22 seconds, just past the end of the blend.
        host.Run(6);
        Assert.True(animator.GetCurrentState(0).IsTag("Visible"));
        Assert.Equal(1, panel.Alpha);
        Assert.Equal(7, panel.Step);
    }

    [Fact]
    public void A_field_that_the_new_clip_does_not_animate_returns_to_its_authored_value()
    {
        using var host = new TestHost();
        var (animator, panel) = Make(Popup());
        // Set before the first frame, so 3 is the authored value that the animator has to restore
        // after the visible clip has written 8.
        panel.Transform.LocalPosition = new Vector3(0, 3, 0);
        Jump(animator, true);
        host.Run();
        Assert.Equal(8, panel.Transform.LocalPosition.Y);

        Jump(animator, false);
        host.Run();

        Assert.Equal(3, panel.Transform.LocalPosition.Y);
    }

    [Fact]
    public void A_trigger_for_the_current_state_is_consumed()
    {
        using var host = new TestHost();
        var (animator, panel) = Make(Popup());
        // SetHidden arrives while Hidden is already current. If it stayed set, it would pull the
        // panel back after the jump to Visible, which is why three frames run before the check.
        Jump(animator, false);
        host.Run();

        Jump(animator, true);
        host.Run(3);

        Assert.Equal(1, panel.Alpha);
    }

    [Theory]
    [InlineData(0.1f, 20)]
    [InlineData(5, 1)] // one long frame steps over everything
    public void Events_fire_once_and_before_a_transition_leaves_the_finished_state(float seconds, int frames)
    {
        using var host = new TestHost();
        var after = new AnimatorState("After", Clip("after", 0, [Hold("Panel._step", 1)]));
        var controller = Popup(after);
        var layer = controller.Layers[0];
        // The transition on Done is added by rebuilding the controller with a copied layer. It
        // takes no time, so the step of 1 shows that After was reached.
        controller = new AnimatorController("Once", controller.Parameters, [layer with { Transitions = [.. layer.Transitions, Transition("Visible", "After", 0, _done)] }]);
        var (animator, panel) = Make(controller);
        Jump(animator, true);
        // Enters Visible before time passes. The long case then spends its single frame of 5
        // seconds in a clip of 1 second, crossing both events and the end together.
        animator.Update(0);

        host.Run(frames, seconds);

        Assert.Equal(["half", "end"], panel.Received);
        Assert.Equal(1, panel.Step);
    }

    [Fact]
    public void Deactivation_resets_parameters_but_keeps_those_set_while_inactive()
    {
        using var host = new TestHost();
        var (animator, panel) = Make(Popup());
        animator.SetBool("Visible", true);
        host.Run(20);
        Assert.Equal(1, panel.Alpha);

        // Deactivating puts the bool back to false. The Jump that follows happens while the object
        // is inactive, and its values must survive the activation.
        panel.Owner.SetActive(false);
        Assert.False(animator.GetBool("Visible"));
        Jump(animator, true);
        panel.Owner.SetActive(true);
        host.Run();

        Assert.Equal(1, panel.Alpha);
        Assert.True(animator.GetCurrentState(0).IsTag("Visible"));
    }

    [Fact]
    public void A_parameter_can_drive_the_clips_time()
    {
        using var host = new TestHost();
        // The last argument names the parameter that sets the position in the clip, as a fraction
        // of its length. 0.25 of 2 seconds is 0.5 seconds, where the line from 0 to 10 stands at
        // 2.5, however many frames run.
        var bar = new AnimatorState("Bar", Clip("bar", 2, [new("Panel._alpha", Curve.Line(0, 0, 2, 10))]), "", "Progress");
        var (animator, panel) = Make(new AnimatorController("Bar", [new("Progress", AnimatorParameterKind.Float)], [new("Base", "Bar", [bar], [])]));

        animator.SetFloat("Progress", 0.25f);
        host.Run(3);

        Assert.Equal(2.5f, panel.Alpha, 3);
    }

    [Fact]
    public void An_idle_animator_allocates_nothing_and_still_notifies_its_targets()
    {
        using var host = new TestHost();
        var (_, panel) = Make(Popup());
        // The first frames do the one-time work, so they are kept out of the measurement.
        host.Run(3);

        Assert.Equal(0, Allocations.Of(() => host.Run(10)));

        // Read after the measured run, which has already raised the counter.
        var before = panel.Animated;
        host.Run(10);
        Assert.Equal(before + 10, panel.Animated);
    }

    [Fact]
    public void An_animator_enabled_after_the_animation_step_is_posed_in_the_same_frame()
    {
        using var host = new TestHost();
        Panel? panel = null;
        // The step runs in each frame, but ??= creates the panel just once. A panel that was not
        // posed in that frame would still show its authored 0.5.
        host.Host.AddStep(FrameStep.Entities, () => panel ??= Make(Popup()).Panel);
        host.Run();

        Assert.Equal(0, panel!.Alpha);
    }
}
