/*
 * Drives toggles, buttons, sliders and groups the way a player would and checks which events they
 * raise. Each test builds its controls in the callback of a TestHost, then presses, drags or types
 * through test.Ui, or sets properties directly. Listeners record the events in local variables, so
 * that their number and order can be compared.
 */
using Korvex.Engine.Ui;
using Korvex.Testing;

namespace Korvex.Engine.Tests.Ui;

public sealed class ControlTests
{
    [Fact]
    public void Switching_one_toggle_of_a_group_on_reports_the_other_off_first()
    {
        var calls = new List<string>();
        var toggles = new Toggle[2];
        ToggleGroup? group = null;
        using var test = new TestHost(scene =>
        {
            var screen = scene.Screen();
            group = scene.Add<ToggleGroup>(screen);
            for (var i = 0; i < 2; i++)
            {
                // Declared inside the loop, so each listener captures its own name and not the
                // last one.
                var name = "AB"[i..(i + 1)];
                toggles[i] = scene.Add<Toggle>(scene.Box(screen, name, i * 100, 0, 80, 80));
                toggles[i].Group = group;
                toggles[i].OnValueChanged.AddListener(on => calls.Add(name + (on ? " on" : " off")));
            }
        });
        test.Ui.Press("A");
        // An inactive toggle raises its event immediately too.
        toggles[1].Owner.SetActive(false);
        toggles[1].IsOn = true;
        // Setting the same value again must not add a second "B on".
        toggles[1].IsOn = true;
        Assert.Equal(["A on", "A off", "B on"], calls);

        // B is the only toggle that is on and the group does not allow none, so the switch is
        // refused.
        toggles[1].IsOn = false;
        Assert.True(toggles[1].IsOn);
        toggles[0].SetIsOnWithoutNotify(true);
        group!.AllowSwitchOff = true;
        toggles[0].IsOn = false;
        // Skips the first three calls. Neither the refused switch nor SetIsOnWithoutNotify has
        // added one.
        Assert.Equal(["A off"], calls[3..]);
    }

    [Fact]
    public void Enter_reaches_only_a_control_that_could_be_clicked()
    {
        var clicks = 0;
        using var test = new TestHost(scene =>
        {
            scene.Add<Button>(scene.Box(scene.Screen(), "Buy", 0, 0, 200, 80)).OnClick.AddListener(() => clicks++);
            scene.Box(scene.Screen("Popups", "UiLayer_3"), "Popup", 0, 0, 640, 400).SetActive(false);
        });
        // The press clicks once and selects the button, so that Enter then clicks it a second
        // time.
        test.Ui.Press("Buy");
        test.Ui.Type("\n");
        Assert.Equal(2, clicks);

        // The popup lies on a higher layer and covers the button, which stays selected but could
        // no longer be clicked.
        Find.Named("Popups")!.Children[0].SetActive(true);
        test.Ui.Type("\n");
        Assert.Equal(2, clicks);
    }

    [Fact]
    public void A_slider_follows_the_finger_and_dims_while_it_cannot_be_used()
    {
        var values = new List<float>();
        Slider? slider = null;
        using var test = new TestHost(scene =>
        {
            slider = scene.Add<Slider>(scene.Box(scene.Screen(), "Volume", 0, 0, 400, 40));
            (slider.MaxValue, slider.WholeNumbers) = (10, true);
            slider.OnValueChanged.AddListener(values.Add);
        });

        // 400 units for 10 steps make 40 a step. The press in the middle gives 5, and moving by 80
        // adds 2, with 6 reported on the way.
        test.Ui.Drag("Volume", new global::System.Numerics.Vector2(80, 0), 0.04f);
        Assert.Equal([5f, 6, 7], values);

        slider!.Interactable = false;
        Assert.True(slider.GetComponent<CanvasGroup>()!.Alpha < 1);
        test.Ui.Press("Volume");
        // The same press in the middle would give 5 if the slider still reacted.
        Assert.Equal(7, slider.Value);
    }

    [Fact]
    public void Groups_notify_once_and_only_on_actual_changes()
    {
        Listener? listener = null;
        using var test = new TestHost(scene =>
        {
            var screen = scene.Screen();
            scene.Add<CanvasGroup>(screen);
            listener = scene.Add<Listener>(scene.Box(screen, "Below", 0, 0, 10, 10));
        });
        var group = Find.Named("Screen")!.GetComponent<CanvasGroup>()!;
        // Setting up the scene may have notified already, so counting starts here.
        listener!.Groups = 0;

        group.Alpha = 0.5f;
        group.Alpha = 0.5f;
        group.BlocksHits = true;
        // Only the first line changes anything. The second repeats the value, and BlocksHits is
        // set to what it already is.
        Assert.Equal(1, listener.Groups);

        Find.Named("Screen")!.GetComponent<Canvas>()!.Enabled = false;
        Assert.Equal(1, listener.Canvases);
        Assert.False(test.Ui.IsVisible("Below"));
    }

    /// <summary>
    /// Counts the notifications that reach a component below the group and the canvas. Canvases is
    /// reset when the component is created and started, so only later switches count.
    /// </summary>
    private sealed class Listener : Component
    {
        public int Groups { get; set; }

        public int Canvases { get; set; }

        protected override void OnGroupChanged() => Groups++;

        protected override void OnCanvasSwitched() => Canvases++;

        protected override void OnCreated() => Canvases = 0;

        protected override void OnStarted() => Canvases = 0;
    }
}
