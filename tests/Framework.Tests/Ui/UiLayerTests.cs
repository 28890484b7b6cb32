/*
 * Checks how canvases receive sorting layers, sorting orders and plane distances. The theory
 * builds its own state stack, stateless stack and registry, then compares a text rendering of the
 * result, bottom state first and stateless elements last. The second test uses the director's own
 * manager to check the ordering of canvases and particles nested within one element.
 */
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;
using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.Visual;

namespace Korvex.Quendel.Tests.Ui;

public sealed class UiLayerTests
{
    /// <summary>
    /// Distances grow from front to back: the frontmost element sits at 0.3 + 2 = 2.3, the next in
    /// its group 1 further, and a new group adds 5 more. In the first case this gives 2.3, then 8.3
    /// and 9.3, then 15.3 to 17.3. An empty stateless group still takes its gap, so the second case
    /// starts at 7.3.
    /// </summary>
    [Theory]
    [InlineData(10, "3 2", 1, "0:0@17.3 0:1@16.3 0:2@15.3 | 1:0@9.3 1:1@8.3 | 2:0@2.3")]
    [InlineData(3, "1 1 1 1", 0, "0:0@25.3 | 0:1@19.3 | 0:2@13.3 | 1:0@7.3 | ")]
    [InlineData(1, "1 2", 1, "0:0@15.3 | 0:1@9.3 0:2@8.3 | 0:3@2.3")]
    [InlineData(12, "1", 1, "00:0@8.3 | 01:0@2.3")]
    public void States_get_ascending_layers_and_share_the_lowest_when_there_are_too_many(
        int layers, string states, int stateless, string expected)
    {
        using var ui = new SmallUi();
        ui.Director.Camera.Near = 0.3f;
        var (stack, alone, registry) = (new UiStateStack(), new UiStatelessElementsStack(), new UiElementRegistry());
        foreach (var count in states.Split(' ').Select(int.Parse))
        {
            var state = new Town();
            state.SetElements([.. Enumerable.Range(0, count).Select(_ => Element())]);
            foreach (var element in state.ElementReference.Elements) registry.RegisterElementUsages(element, state, UiElementReferenceType.Shared);
            stack.Add(state);
        }

        for (var i = 0; i < stateless; i++) alone.Add(Element());
        var manager = new UiLayerManager(stack, alone, registry, "UiLayer_", layers, 1, 5);

        manager.UpdateLayers();
        // The second call shows that updating is repeatable: orders and distances are set afresh
        // and do not build up.
        manager.UpdateLayers();

        var rows = Enumerable.Range(0, stack.Count).Select(i => Describe(stack.Item(i)!.ElementReference.Elements))
            .Append(Describe(Enumerable.Range(0, alone.Count).Select(i => alone.Item(i)!)));
        Assert.Equal(expected, string.Join(" | ", rows));
    }

    [Fact]
    public void The_order_inside_an_element_is_kept()
    {
        using var ui = new SmallUi();
        var (lower, upper) = (Element(), Element());
        lower.Canvas!.SortingOrder = 3;
        var nested = Element(lower.Owner);
        nested.Canvas!.SortingOrder = 5;
        nested.Owner.SetActive(false);
        var sparks = new SceneObject("Sparks", new RectTransform());
        sparks.SetParent(lower.Owner);
        var particles = sparks.AddComponent<ParticleRenderer>();
        particles.SortingOrder = 4;
        ui.Director.StatelessElementsStack.Add(lower);
        ui.Director.StatelessElementsStack.Add(upper);

        ui.Director.LayerManager.UpdateLayers();

        // The orders 3, 4 and 5 inside the lower element are packed to 0, 1 and 2, keeping their
        // sequence and counting the inactive canvas too. The upper element continues at 3.
        Assert.Equal((0, 1, 2, 3), (lower.Canvas.SortingOrder, particles.SortingOrder, nested.Canvas.SortingOrder, upper.Canvas!.SortingOrder));
    }

    private static UiElement Element(SceneObject? parent = null)
    {
        var made = new SceneObject("Element", new RectTransform());
        made.SetParent(parent);
        made.AddComponent<Canvas>();
        return made.AddComponent<UiElement>();
    }

    private static string Describe(IEnumerable<UiElement> elements) => string.Join(' ', elements.Select(static e =>
        FormattableString.Invariant($"{e.Canvas!.SortingLayer["UiLayer_".Length..]}:{e.Canvas.SortingOrder}@{e.Canvas.PlaneDistance:0.0}")));
}
