/*
 * Covers how elements and states become visible or hidden over time, by canvas fade, animator or
 * timer. SmallUi supplies the director; a test sets a visibility config, opens a state, then
 * starts a show or hide and inspects it before and after awaiting. Intermediate values matter as
 * much as final ones, because flicker, input locks and skipped motion show up just during the
 * transition.
 */
using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Quendel.UI.UiSystem.Visual;

namespace Korvex.Quendel.Tests.Ui;

public sealed class UiVisibilityTests
{
    /// <summary>
    /// The time taken is the duration divided by the time of the last key: 2 / 0.5 = 4 seconds. A
    /// duration of zero finishes at once.
    /// </summary>
    [Theory]
    [InlineData(1f, 1f, 1f)]
    [InlineData(2f, 0.5f, 4f)]
    [InlineData(0f, 1f, 0f)]
    public void A_fade_duration_depends_on_the_last_key_of_its_curve(float duration, float lastKey, float seconds)
    {
        using var ui = new SmallUi();
        ui.Page.VisibilityConfig = new CanvasGroupAlphaUiElementVisibilityConfig { Duration = duration, Curve = Curve.Line(0, 0, lastKey, 1) };
        var page = ui.Await(ui.Director.AddState<Town>(null)).ElementReference.Elements[0];

        // Starting from a partly faded element shows that hiding does not first jump back to full
        // alpha. The fade still takes its whole duration from there.
        page.CanvasGroup!.Alpha = 0.6f;
        var began = Time.ExactSeconds;
        var hiding = ui.Director.HideElement(page);
        Assert.True(page.CanvasGroup.Alpha <= 0.6f);
        ui.Await(hiding);

        Assert.Equal((0f, false), (page.CanvasGroup.Alpha, page.Canvas!.Enabled));
        Assert.InRange(Time.ExactSeconds - began, seconds - 0.001, seconds + 0.1);
        var showing = ui.Director.ShowElement(page);
        // Read before any further step runs: a timed fade begins at 0, while one without duration
        // has already reached 1.
        Assert.Equal(seconds > 0 ? 0 : 1, page.CanvasGroup.Alpha);
        ui.Await(showing);
        Assert.Equal((1f, true), (page.CanvasGroup.Alpha, page.Canvas.Enabled));
    }

    [Fact]
    public void An_animator_shows_an_element_without_flicker_and_hides_it_again()
    {
        using var ui = new SmallUi();
        ui.Setup.States[typeof(Map)] = SmallUi.State(ui.Sign);
        var sign = ui.Await(ui.Director.AddState<Map>(null)).ElementReference.Elements[0];
        ui.Await(ui.Director.HideElement(sign));
        Assert.Equal((UiVisibility.Hidden, 0f), (sign.Visibility, sign.CanvasGroup!.Alpha));

        var showing = ui.Director.ShowElement(sign, new UiAnimation("FromLeft"));
        // Right after the call the animation parameter is set but the alpha is still 0, so the
        // element does not flash at full strength before its animation begins.
        Assert.Equal((0f, true), (sign.CanvasGroup.Alpha, sign.Animator!.GetBool("FromLeft")));
        ui.Test.Run(5);
        Assert.InRange(sign.CanvasGroup.Alpha, 0.1f, 0.9f);
        ui.Await(showing);
        Assert.Equal((UiVisibility.Visible, 1f), (sign.Visibility, sign.CanvasGroup.Alpha));
    }

    [Fact]
    public void An_element_destroyed_during_its_transition_does_not_lock_the_game()
    {
        using var ui = new SmallUi();
        ui.Setup.States[typeof(Map)] = SmallUi.State(ui.Sign);
        var opening = ui.Director.AddState<Map>(null);
        ui.Test.RunUntil(static () => Find.First<Sign>() is not null);
        // Deactivating the element while its state is opening interrupts the transition. The
        // opening task must still complete and give up its input lock; otherwise the await would
        // not end or a lock reason would remain.
        Find.First<Sign>()!.Owner.SetActive(false);
        ui.Await(opening);
        Assert.Empty(ui.Director.InputLockHandler.GetLockReasons());
    }

    [Fact]
    public void A_timed_state_counts_as_open_while_its_elements_still_move()
    {
        using var ui = new SmallUi();
        ui.Page.VisibilityConfig = new CanvasGroupAlphaUiElementVisibilityConfig();
        ui.Setup.States[typeof(Town)].VisibilityConfig = new TimedUiStateVisibilityConfig { Duration = 0.2f };
        var opening = ui.Director.AddState<Town>(null);
        // The lock is released when the state's own 0.2 seconds are over, not when its elements
        // are done. This relies on the default fade lasting longer than that, so the element is
        // still Hidden and the opening task still runs.
        ui.Test.RunUntil(() => ui.Director.InputLockHandler.GetLockReasons().Count == 0);
        Assert.True(ui.Director.TryGetState<Town>(out var town));
        Assert.Equal((UiVisibility.Visible, UiVisibility.Hidden, false), (town.Visibility, town.ElementReference.Elements[0].Visibility, opening.IsCompleted));
    }

    /// <summary>
    /// Motion is skipped just under a fully opaque cover lying in front. Alpha 0.9 lets the element
    /// show through, and a camera canvas with the lower sorting order lies behind it.
    /// </summary>
    [Theory]
    [InlineData(CanvasKind.Overlay, 1f, false)]
    [InlineData(CanvasKind.Overlay, 0.9f, true)]
    [InlineData(CanvasKind.Camera, 1f, true)] // below the element
    public void An_element_moves_only_where_no_cover_hides_it(CanvasKind coverKind, float coverAlpha, bool moves)
    {
        using var ui = new SmallUi();
        ui.Setup.States[typeof(Map)] = SmallUi.State(ui.Sign);
        var sign = ui.Await(ui.Director.AddState<Map>(null)).ElementReference.Elements[0];
        sign.Canvas!.SortingOrder = 1;
        var cover = new SceneObject("Cover", new RectTransform());
        cover.AddComponent<Canvas>().RenderKind = coverKind;
        cover.AddComponent<CanvasGroup>().Alpha = coverAlpha;
        cover.AddComponent<ScreenCover>();

        var hiding = ui.Director.HideElement(sign);
        ui.Test.Run(2);
        // A skipped transition completes within two steps, so an unfinished task is the sign that
        // the element is moving.
        Assert.Equal(moves, !hiding.IsCompleted);
        ui.Await(hiding);

        var showing = ui.Director.ShowElement(sign);
        ui.Test.Run(2);
        Assert.Equal(moves, !showing.IsCompleted);
        ui.Await(showing);
        Assert.Equal(1, sign.CanvasGroup!.Alpha);
    }
}
