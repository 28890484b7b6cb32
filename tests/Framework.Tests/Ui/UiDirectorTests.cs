/*
 * Tests UiDirector from the outside: opening, switching and closing screens, single elements, game
 * areas and input locks. Each test builds a SmallUi, adjusts its definitions where needed, starts
 * director actions and awaits them while frames run. The director queues its actions, so a call
 * that is not awaited takes its place in line and locks input at once. The checks read the state
 * stack, the visibility of elements or the log, or press a button to see whether clicks get
 * through.
 */
using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.Input;
using Korvex.Quendel.UI.UiSystem.Loading;
using Korvex.Quendel.UI.UiSystem.Visual;

namespace Korvex.Quendel.Tests.Ui;

public sealed class UiDirectorTests
{
    /// <summary>
    /// Makes an element take many frames to appear, so that a test can look at the time in between.
    /// Elements without it appear at once.
    /// </summary>
    private static readonly CanvasGroupAlphaUiElementVisibilityConfig _fade = new();

    [Fact]
    public void Opening_a_screen_locks_all_input_from_the_call_until_it_is_shown()
    {
        using var ui = new SmallUi();
        ui.Page.VisibilityConfig = _fade;
        var opening = ui.Director.AddState<Town>(null);

        // No frame has run yet, so the lock is taken inside the call itself.
        Assert.Equal(["UiDirector.AddState(Korvex.Quendel.Tests.Ui.Town):0"], ui.Director.InputLockHandler.GetLockReasons());
        ui.Test.Run(20);
        Assert.True(EventSystem.Current.IsOverUi(new(5, 5)), "The world beside the screen must be out of reach.");
        // Bar does not fade, but the lock covers the whole UI until Page is ready as well.
        Assert.False(ui.TryPress("Bar"));

        ui.Await(opening);
        Assert.Empty(ui.Director.InputLockHandler.GetLockReasons());
        Assert.True(ui.TryPress("Bar"));
        Assert.Equal(
            ["Info UI: Opening state 'Korvex.Quendel.Tests.Ui.Town' additively...", "Info UI: Opened state 'Korvex.Quendel.Tests.Ui.Town'."],
            ui.Logger.Lines.Where(static l => l.StartsWith("Info")));
    }

    [Fact]
    public void Closing_without_an_open_screen_fails_and_harms_nothing()
    {
        using var ui = new SmallUi();
        Assert.Equal("State can't be null", Assert.Throws<NullReferenceException>(() => ui.Await(ui.Director.RemoveActiveState())).Message);
        Assert.Throws<NullReferenceException>(() => ui.Await(ui.Director.ChangeSubstate<Town>(0)));

        // The two failed actions must neither block the queue nor leave a lock behind, so a normal
        // opening follows.
        ui.Await(ui.Director.AddState<Town>(null));
        Assert.True(ui.TryPress("Page"));
    }

    [Fact]
    public void A_screen_that_an_earlier_action_closes_is_closed_only_once()
    {
        using var ui = new SmallUi();
        ui.Page.VisibilityConfig = _fade;
        ui.Await(ui.Director.AddState<Town>(null));

        // Both are queued while Town is open. When the second one gets its turn, Town is gone, and
        // it must finish without an error.
        ui.Await(Task.WhenAll(ui.Director.RemoveActiveState(), ui.Director.RemoveStateIfOpen<Town>()));

        Assert.False(ui.Director.TryGetState<Town>(out _));
    }

    [Fact]
    public void A_reopened_screen_takes_clicks_after_its_fade_even_when_its_lock_ended_long_before()
    {
        using var ui = new SmallUi();
        ui.Page.VisibilityConfig = _fade;
        // With this config the screen does not wait for its elements, so its lock can end while
        // Page is still fading.
        ui.Setup.States[typeof(Town)].VisibilityConfig = new TimedUiStateVisibilityConfig();
        ui.Await(ui.Director.AddState<Town>(null));
        ui.Await(ui.Director.RemoveActiveState());
        // Cleared so that the cache message below must come from the second opening.
        ui.Logger.Lines.Clear();

        ui.Await(ui.Director.AddState<Town>(null));

        Assert.Contains("Debug UI: Got element 'Page' from cache.", ui.Logger.Lines);
        Assert.True(ui.TryPress("Page"));
    }

    [Fact]
    public void Actions_run_one_after_the_other_in_the_order_of_their_calls()
    {
        using var ui = new SmallUi();
        ui.Page.VisibilityConfig = _fade;
        var town = ui.Director.AddState<Town>(null);
        var shop = ui.Director.SwitchActiveState<Shop>(null);
        var missing = ui.Director.HideElement<Page>();
        var closed = ui.Director.RemoveState<Shop>();
        // One reason for each waiting action, including the one that is going to fail.
        Assert.Equal(4, ui.Director.InputLockHandler.GetLockReasons().Count);

        var opened = ui.Await(town);
        Assert.Equal("Town", ui.Open);
        // The task ends after the fade and not when the screen is merely loaded, so the alpha is
        // full here.
        Assert.Equal(1, opened.ElementReference.Elements[0].CanvasGroup!.Alpha);
        ui.Await(shop);
        Assert.Equal("Shop", ui.Open);
        // By the time this action runs, Shop is open, and it has no Page. The failure stays in
        // this task, and the closing queued behind it still runs.
        Assert.Throws<ArgumentException>(() => ui.Await(missing));
        ui.Await(closed);
        Assert.Equal("", ui.Open);
        Assert.Empty(ui.Director.InputLockHandler.GetLockReasons());
    }

    /// <summary>
    /// Each case starts with Shop above Town. Replacing the top leaves Town and Map, replacing
    /// everything leaves Map, whatever the timing and sorting.
    /// </summary>
    [Theory]
    [InlineData(false, UiTransitionTiming.Simultaneously, UiTransitionSorting.Above, "Town Map")]
    [InlineData(false, UiTransitionTiming.Simultaneously, UiTransitionSorting.Below, "Town Map")]
    [InlineData(false, UiTransitionTiming.Successively, UiTransitionSorting.Below, "Town Map")]
    [InlineData(false, UiTransitionTiming.ReversedSuccessively, UiTransitionSorting.Below, "Town Map")]
    [InlineData(true, UiTransitionTiming.Simultaneously, UiTransitionSorting.Below, "Map")]
    [InlineData(true, UiTransitionTiming.Successively, UiTransitionSorting.Above, "Map")]
    [InlineData(true, UiTransitionTiming.ReversedSuccessively, UiTransitionSorting.Above, "Map")]
    public void A_switch_replaces_the_top_or_everything(bool all, UiTransitionTiming timing, UiTransitionSorting sorting, string open)
    {
        using var ui = new SmallUi();
        ui.Await(ui.Director.AddState<Town>(null));
        ui.Await(ui.Director.AddState<Shop>(null));

        ui.Await(all ? ui.Director.SwitchAllStates<Map>(null, timing, sorting) : ui.Director.SwitchActiveState<Map>(null, timing, sorting, -1));

        Assert.Equal(open, ui.Open);
        Assert.True(ui.TryPress("Page"));
        Assert.True(ui.TryPress("Bar"));
        // Town and Map share Page and Bar, so two panels are active and not four. Box stays cached
        // but inactive.
        Assert.Equal(2, Find.All<UiElement>().Count(static e => e.Owner.IsActive));
    }

    /// <summary>
    /// The first two rows hold values outside the enums. The third combination works with screens
    /// open, as the test above shows, but here the stack is empty.
    /// </summary>
    [Theory]
    [InlineData((UiTransitionTiming)9, UiTransitionSorting.Above)]
    [InlineData(UiTransitionTiming.Simultaneously, (UiTransitionSorting)9)]
    [InlineData(UiTransitionTiming.Simultaneously, UiTransitionSorting.Below)]
    public void An_invalid_switch_loads_nothing(UiTransitionTiming timing, UiTransitionSorting sorting)
    {
        using var ui = new SmallUi();
        Assert.Throws<ArgumentOutOfRangeException>(() => ui.Await(ui.Director.SwitchActiveState<Town>(null, timing, sorting, -1)));
        Assert.Equal((0, 0), (ui.Director.StateStack.Count, Find.All<UiElement>().Count));
    }

    [Fact]
    public void A_shared_element_follows_the_screen_below_when_the_upper_one_closes()
    {
        using var ui = new SmallUi();
        // Visibilities are matched to elements by position, so Shop shows Box and hides Bar.
        ui.Setup.States[typeof(Shop)].Substates = [new UiSubstate { ElementVisibilities = [UiVisibility.Visible, UiVisibility.Hidden] }];
        var town = ui.Await(ui.Director.AddState<Town>(null));
        var bar = town.ElementReference.Elements[1];
        var shop = ui.Await(ui.Director.AddState<Shop>(null));
        Assert.Same(bar, shop.ElementReference.Elements[1]);
        Assert.Equal(UiVisibility.Hidden, bar.Visibility);

        ui.Await(ui.Director.RemoveActiveState());

        // Town is populated a second time when it is on top again, and Bar returns to the
        // visibility that Town gives it.
        Assert.Equal((2, UiVisibility.Visible), (town.Populations, bar.Visibility));
        Assert.True(ui.TryPress("Bar"));
    }

    [Fact]
    public void An_element_whose_screens_close_together_is_shown_the_next_time()
    {
        using var ui = new SmallUi();
        // Both open screens use Sign and Map does not, so one switch takes away both of its users.
        // Sign must not be left believing it is still shown.
        ui.Setup.States[typeof(Town)] = SmallUi.State(ui.Sign);
        ui.Setup.States[typeof(Shop)] = SmallUi.State(ui.Sign);
        ui.Await(ui.Director.AddState<Town>(null));
        ui.Await(ui.Director.AddState<Shop>(null));
        ui.Await(ui.Director.SwitchAllStates<Map>(null));

        ui.Await(ui.Director.SwitchAllStates<Town>(null));

        Assert.True(ui.TryPress("Sign"));
    }

    [Fact]
    public void A_screen_that_cannot_be_loaded_leaves_nothing_behind()
    {
        using var ui = new SmallUi();
        ui.Box.Source = new AddressableTemplateSource { AssetReference = "Nowhere" };
        // A cached Bar could rightly remain. Without caching it must be gone once the opening has
        // failed.
        ui.Bar.CacheStrategy = UiCacheStrategy.NotCached;

        Assert.Throws<InvalidOperationException>(() => ui.Await(ui.Director.AddState<Shop>(null)));
        ui.Test.Run(2);

        Assert.Empty(Find.All<Bar>());
        Assert.Equal("", ui.Open);
        Assert.Empty(ui.Director.InputLockHandler.GetLockReasons());
    }

    [Fact]
    public void Elements_open_and_close_within_their_screen_and_above_all_screens()
    {
        using var ui = new SmallUi();
        ui.Setup.States[typeof(Town)].Substates = [new UiSubstate { ElementVisibilities = [UiVisibility.Visible, UiVisibility.Hidden] }];
        var town = ui.Await(ui.Director.AddState<Town>(null));
        var bar = town.ElementReference.Elements[1];
        // Not awaited, so the next toggle queues behind it. Bar goes from hidden to visible and
        // back, which also shows that neither toggle is lost.
        _ = ui.Director.ToggleElement<Bar>();
        ui.Await(ui.Director.ToggleElement<Bar>());
        Assert.Equal(UiVisibility.Hidden, bar.Visibility);
        ui.Await(ui.Director.ToggleElement<Box>());

        var upper = ui.Await(ui.Director.AddStatelessElement<Box>(UiTransitionSorting.Above));
        var lower = ui.Await(ui.Director.AddStatelessElement<Bar>(UiTransitionSorting.Below));
        ui.Await(ui.Director.SwitchAllStates<Map>(null));

        // Both elements outlive the switch to Map and share a layer. Bar was added later but lies
        // below Box, with order 0 against 1.
        Assert.Equal(("UiLayer_1", 1, "UiLayer_1", 0), (upper.Canvas!.SortingLayer, upper.Canvas.SortingOrder, lower.Canvas!.SortingLayer, lower.Canvas.SortingOrder));
        Assert.True(ui.TryPress("Box"));
        ui.Await(ui.Director.RemoveStatelessElement<Box>());
        // Box is cached, so removing it deactivates the object and does not destroy it.
        Assert.False(upper.Owner.IsActive);
        Assert.Throws<ArgumentException>(() => ui.Await(ui.Director.RemoveStatelessElement<Box>()));
    }

    [Fact]
    public void A_game_area_preloads_its_elements_and_releases_those_of_the_previous_area()
    {
        using var ui = new SmallUi();
        foreach (var element in ui.Setup.Elements.Values) element.CacheStrategy = UiCacheStrategy.CachedForGameArea;
        ui.Setup.GameAreas["Island"] = new() { StatesToLoad = [ui.Setup.States[typeof(Town)], ui.Setup.States[typeof(Map)]] };
        ui.Setup.GameAreas["Market"] = new() { StatesToLoad = [ui.Setup.States[typeof(Shop)]] };
        var told = new List<string>();
        ui.Director.OnGameAreaLoaded += told.Add;

        ui.Await(ui.Director.LoadGameArea("Island"));
        // Both screens of the area use the same two elements, and each is loaded once.
        Assert.Equal(["Bar", "Page"], Find.All<UiElement>().Select(static e => e.GetType().Name).Order());
        ui.Logger.Lines.Clear();
        ui.Await(ui.Director.AddState<Town>(null));
        Assert.DoesNotContain("Debug UI: Loading element...", ui.Logger.Lines);
        ui.Await(ui.Director.RemoveActiveState());

        ui.Await(ui.Director.LoadGameArea("Market"));
        ui.Test.Run();
        // Market needs Bar and Box. Page belonged to the previous area alone and is released; the
        // frame before this check lets that take effect.
        Assert.Equal(["Bar", "Box"], Find.All<UiElement>().Select(static e => e.GetType().Name).Order());
        Assert.Throws<KeyNotFoundException>(() => ui.Await(ui.Director.LoadGameArea("Moon")));
        // The failed load of Moon raises no event.
        Assert.Equal(["Island", "Market"], told);
    }

    [Theory]
    [InlineData(typeof(InputLockGraphicsRaycasterConfig))]
    [InlineData(typeof(InputLockCanvasGroupConfig))]
    [InlineData(typeof(InputLockEventSystemConfig))]
    public void Every_lock_strategy_blocks_input_only_while_locked(Type config)
    {
        using var ui = new SmallUi((IInputLockStrategyConfig)Activator.CreateInstance(config)!);
        ui.Await(ui.Director.AddState<Town>(null));
        var first = new InputLock("first");
        var second = new InputLock("second");
        first.Dispose();
        // Disposing twice must count once. Otherwise the second call would use up the lock still
        // held by the other object, and Page would take the click below.
        first.Dispose();
        Assert.False(ui.TryPress("Page"));
        second.Dispose();
        Assert.True(ui.TryPress("Page"));

        ui.Await(ui.Director.RemoveActiveState());
        // Whichever strategy was used, the event system must end up enabled and no longer cover
        // the world.
        Assert.True(EventSystem.Current is { Enabled: true, CoversWorld: false });
    }

    [Fact]
    public void A_single_element_can_be_locked_by_name()
    {
        using var ui = new SmallUi();
        var town = ui.Await(ui.Director.AddState<Town>(null));
        ui.Director.InputLockHandler.LockElement(town.ElementReference.Elements[0], "lesson");
        Assert.Equal((false, true), (ui.TryPress("Page"), ui.TryPress("Bar")));
        // The reason given here matches the one used for locking, and Page takes clicks again.
        ui.Director.InputLockHandler.UnlockElement(town.ElementReference.Elements[0], "lesson");
        Assert.True(ui.TryPress("Page"));
    }
}
