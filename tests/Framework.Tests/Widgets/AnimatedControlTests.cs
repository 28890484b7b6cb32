/*
 * Checks how animated buttons, toggles and the animator adapter turn pointer input and calls into
 * animator flags, clicks and value changes. Each test builds a small scene in a TestHost, puts its
 * control on a box made by Animated, changes the input or the control, and calls Run so that the
 * change is taken up. Flags then reads the control's animator parameters back as one string. The
 * box lies under the pointer position (800, 450), while (10, 10) is off it.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Animation;
using Korvex.Engine.Input;
using Korvex.Engine.Ui;
using Korvex.Quendel.Core.Animation;
using Korvex.Quendel.UI.Widgets;
using Korvex.Testing;

namespace Korvex.Quendel.Tests.Widgets;

public sealed class AnimatedControlTests
{
    /// <summary>
    /// Flags filters this array, so expected strings follow this order and not the order in which
    /// the flags were set.
    /// </summary>
    private static readonly string[] _all = ["Highlighted", "Pressed", "Disabled", "Dragged", "Active"];

    [Fact]
    public void A_button_in_a_list_scrolls_it_and_stays_pressed_until_the_drag_ends()
    {
        var clicks = 0;
        using var test = new TestHost(scene =>
        {
            var list = scene.Box(scene.Screen(), "List", 0, 0, 600, 600);
            // The content is larger than the 600 by 600 list, which leaves it room to scroll when
            // the button is dragged.
            var content = scene.Box(list, "Content", 0, 0, 2000, 2000);
            var view = scene.Add<ScrollView>(list);
            view.Content = content.Rect();
            scene.Add<AnimatedButton>(Animated(scene, content, "Buy", _all)).OnClick.AddListener(() => clicks++);
        });
        var button = Find.First<AnimatedButton>()!;
        var content = Find.Named("Content")!.Rect();
        test.Input.Pointer = new Vector2(800, 450);
        test.Run();
        test.Input.Hold(MouseButton.Left);
        test.Run();
        Assert.Equal("Highlighted Pressed", Flags(button.GetBool));

        test.Input.Pointer += new Vector2(0, 30);
        test.Run();
        test.Input.Pointer += new Vector2(0, 30);
        test.Run();
        Assert.Equal("Highlighted Pressed Dragged", Flags(button.GetBool));
        Assert.True(content.AnchoredPosition.Y > 20);

        test.Input.Release(MouseButton.Left);
        test.Run();
        // The pointer still rests on the button, so the highlight stays, but a release that ends a
        // drag does not count as a click.
        Assert.Equal(("Highlighted", 0), (Flags(button.GetBool), clicks));
        Assert.False(button.IsPressed);
    }

    [Fact]
    public void A_button_recycled_during_its_drag_is_reset()
    {
        using var test = new TestHost(scene => scene.Add<AnimatedButton>(Animated(scene, scene.Screen(), "Item", _all)));
        var button = Find.First<AnimatedButton>()!;
        test.Input.Pointer = new Vector2(800, 450);
        test.Input.Hold(MouseButton.Left);
        test.Run();
        test.Input.Pointer += new Vector2(0, 30);
        test.Run();

        // The pointer leaves and the mouse button goes up while the button is inactive. It
        // therefore has to drop its pressed, dragged and highlighted state without help from those
        // events, or a recycled list item would come back looking pressed.
        button.Owner.SetActive(false);
        test.Input.Pointer = new Vector2(10, 10);
        test.Input.Release(MouseButton.Left);
        test.Run();
        button.Owner.SetActive(true);
        test.Run();

        Assert.Equal("", Flags(button.GetBool));
        var clicks = 0;
        button.OnClick.AddListener(() => clicks++);
        // One press must give exactly one click, which shows that nothing of the interrupted drag
        // is left over.
        test.Ui.Press("Item");
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_control_disabled_under_the_pointer_does_not_come_back_highlighted()
    {
        using var test = new TestHost(scene => scene.Add<AnimatedButton>(Animated(scene, scene.Screen(), "Item", _all)));
        var button = Find.First<AnimatedButton>()!;
        test.Input.Pointer = new Vector2(800, 450);
        test.Run();
        // The pointer moves off while the control is disabled. If the leave were ignored in that
        // state, the highlight would return once the control is enabled again.
        button.Interactable = false;
        test.Input.Pointer = new Vector2(10, 10);
        test.Run();
        button.Interactable = true;
        test.Run();

        Assert.Equal("", Flags(button.GetBool));
    }

    [Fact]
    public void A_toggle_raises_its_click_before_the_value_flips_and_an_interceptor_sees_every_click()
    {
        var calls = new List<string>();
        // The controller defines just two of the five names that Flags asks for; the missing ones
        // read as false.
        using var test = new TestHost(scene => scene.Add<AnimatedToggle>(Animated(scene, scene.Screen(), "Grid", "Active", "Disabled")));
        var toggle = Find.First<AnimatedToggle>()!;
        toggle.OnClick.AddListener(() => calls.Add("click " + toggle.IsOn));
        toggle.OnValueChanged.AddListener(on => calls.Add("value " + on));
        AnimatedToggle.PointerClickInterceptor = clicked => calls.Add(clicked.Name);

        test.Ui.Press("Grid");
        // "click False" shows that OnClick runs while IsOn still has its old value. The
        // interceptor comes last, after the value has changed.
        Assert.Equal(["click False", "value True", "Grid"], calls);
        Assert.Equal("Active", Flags(toggle.GetBool));

        toggle.Interactable = false;
        test.Ui.Press("Grid");
        // A disabled toggle raises neither click nor value change, yet the interceptor is still
        // called. The slice skips the three entries of the first press.
        Assert.Equal("Grid", Assert.Single(calls[3..]));
        // Disabling leaves the value alone, so Active stays set next to Disabled.
        Assert.Equal("Disabled Active", Flags(toggle.GetBool));
    }

    [Fact]
    public void An_adapter_drives_the_animator_of_its_mode_only()
    {
        // The name is passed twice, so the parameter list holds a duplicate that the adapter's
        // lookup has to cope with.
        using var test = new TestHost(scene => scene.Add<AnimatorAdapter>(Animated(scene, scene.Screen(), "Panel", "Visible", "Visible")));
        var adapter = Find.First<AnimatorAdapter>()!;
        var animator = adapter.GetComponent<Animator>()!;
        // Without an animator assigned the call has no effect and does not throw, even though one
        // sits on the same object.
        adapter.SetBooleanParameter("Visible", true);
        Assert.False(animator.GetBool("Visible"));

        adapter.DefaultAnimator = animator;
        adapter.SetBooleanParameter("Visible", true);
        adapter.SetBooleanParameter("Unknown", true);
        Assert.Equal((true, -1), (adapter.GetBooleanParameter("Visible"), adapter.GetParameterRuntimeHash("Unknown")));

        // An adapter that refers to itself would forward calls in a circle. It counts as lacking
        // its references, although DefaultAnimator is set.
        adapter.CustomAnimator = adapter;
        Assert.False(adapter.HasNecessaryReferences());
        adapter.CustomAnimator = null;
        // Switching the mode disables the default animator. With no custom animator to take over,
        // the adapter is not operable, and even the existing layer "Base" gives -1.
        adapter.SetMode(AnimatorAdapter.Mode.Custom);
        Assert.Equal((false, false, -1), (animator.Enabled, adapter.IsOperable(), adapter.GetLayerIndex("Base")));
    }

    [Fact]
    public void Resetting_an_adapter_finds_the_animators_of_its_object()
    {
        using var test = new TestHost(scene => scene.Add<AnimatorAdapter>(Animated(scene, scene.Screen(), "Panel", "Visible")));
        var adapter = Find.First<AnimatorAdapter>()!;
        var other = adapter.Owner.AddComponent<AnimatorAdapter>();

        adapter.Reset();

        Assert.Same(other, adapter.CustomAnimator);
        // The fallback to true makes the test fail when Reset finds no default animator, since the
        // expected value is false: found, but switched off in favour of the custom one.
        Assert.Equal((AnimatorAdapter.Mode.Custom, false), (adapter.CurrentMode, adapter.DefaultAnimator?.Enabled ?? true));
    }

    private static string Flags(Func<string, bool> get) => string.Join(' ', _all.Where(get));

    /// <summary>
    /// Makes a 200 by 200 box whose Animator has one Bool parameter per name and a single idle
    /// state. The animator is added before the box is returned, so it is in place when the caller
    /// adds the control.
    /// </summary>
    private static SceneObject Animated(SceneAssembly scene, SceneObject parent, string name, params string[] parameters)
    {
        var box = scene.Box(parent, name, 0, 0, 200, 200);
        var flags = parameters.Select(static p => new AnimatorParameter(p, AnimatorParameterKind.Bool));
        scene.Add<Animator>(box).Controller = new AnimatorController(
            name, [.. flags], [new AnimatorLayer("Base", "Idle", [new AnimatorState("Idle", null)], [])]);
        return box;
    }
}
