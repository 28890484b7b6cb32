/*
 * Exercises the registry that records which states use an element and how they refer to it. Usages
 * are registered in stacking order, so the last registered state counts as the highest user. The
 * tests follow an element from registration through shared use to removal, and read the outcome
 * from population counts, returned elements and logged warnings.
 */
using Korvex.Engine;
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.Tests.Ui;

public sealed class UiElementRegistryTests
{
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void The_next_user_repopulates_an_element_when_the_highest_user_closes(int leaving, bool isHighest)
    {
        using var ui = new SmallUi();
        var (registry, element) = (new UiElementRegistry(), new SceneObject("Bar").AddComponent<Bar>());
        var states = new[] { new Town(), new Town(), new Town() };
        foreach (var state in states)
        {
            state.SetElements([element]);
            registry.RegisterElementUsages(element, state, UiElementReferenceType.Shared);
        }

        // With three users, removing index 2 passes the element to index 1, which is populated
        // once and gives the counts 0, 1, 0. Removing index 0 or 1 leaves the highest user in
        // place, so nothing is populated or returned.
        var handedOver = registry.UnregisterElementUsages(states[leaving]);

        Assert.Equal(isHighest ? [0, 1, 0] : [0, 0, 0], states.Select(static s => s.Populations));
        Assert.Equal(isHighest ? [element] : [], handedOver);
        Assert.Equal(2, registry.GetReferencingStatesCount(element));
    }

    [Fact]
    public void An_element_keeps_the_reference_type_of_its_first_user_until_unregistered()
    {
        using var ui = new SmallUi();
        var (registry, element) = (new UiElementRegistry(), new SceneObject("Bar").AddComponent<Bar>());
        registry.RegisterElement(ui.Bar, element);
        // Registering the element alone does not make it available for sharing; a usage of type
        // Shared must follow.
        Assert.False(registry.TryGetSharedElement(ui.Bar, out _));
        registry.RegisterElementUsages(element, new Town(), UiElementReferenceType.Shared);
        registry.RegisterElementUsages(element, new Town(), UiElementReferenceType.Embedded);
        Assert.True(registry.TryGetSharedElement(ui.Bar, out _));

        registry.UnregisterElement(element);

        Assert.False(registry.TryGetSharedElement(ui.Bar, out _));
        // The Embedded usage is still counted although its type is refused, hence the "2 states"
        // in the second warning.
        Assert.Equal(
            [
                "Warn Tried to register usage for element 'Bar' with reftype 'Embedded' but it wasa already registered with reftype 'Shared'",
                "Warn Deregistered element 'Bar' while there were still 2 states registered as using it.",
            ],
            ui.Logger.Lines);
    }
}
