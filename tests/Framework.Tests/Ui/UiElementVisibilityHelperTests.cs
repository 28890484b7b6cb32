/*
 * Drives a button component that changes the visibility of an open element, found by its class,
 * and checks what happens when no class is set.
 */
using Korvex.Engine;
using Korvex.Quendel.UI.UiSystem.Utils;
using Korvex.Quendel.UI.UiSystem.Visual;

namespace Korvex.Quendel.Tests.Ui;

public sealed class UiElementVisibilityHelperTests
{
    [Fact]
    public void A_button_hides_shows_and_toggles_an_element_by_its_class()
    {
        using var ui = new SmallUi();
        var town = ui.Await(ui.Director.AddState<Town>(null));
        var button = new SceneObject("Button").AddComponent<UiElementVisibilityHelper>();
        button.ElementType = typeof(Page);

        var seen = new List<UiVisibility>();
        // A null target toggles. After Hidden, a repeated Hidden and Visible, the first null
        // therefore hides the element and the second shows it again. Awaiting the task lets the
        // change finish before the result is recorded.
        foreach (var target in (UiVisibility?[])[UiVisibility.Hidden, UiVisibility.Hidden, UiVisibility.Visible, null, null])
        {
            button.TargetVisibility = target;
            ui.Await(button.GetUiTask());
            seen.Add(town.ElementReference.Elements[0].Visibility);
        }

        Assert.Equal([UiVisibility.Hidden, UiVisibility.Hidden, UiVisibility.Visible, UiVisibility.Hidden, UiVisibility.Visible], seen);
        button.ElementType = null;
        Assert.Throws<InvalidOperationException>(button.Execute);
    }
}
