/*
 * Makes a state count as shown or hidden when the tasks of its elements have ended.
 */
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Visual;

/// <summary>Waits for the elements' own transitions.</summary>
public sealed class WaitForElementsUiStateVisibilityHandler : UiStateVisibilityHandler<WaitForElementsUiStateVisibilityConfig>
{
    /// <summary>
    /// With no elements this completes at once. A failed element task fails the result, but only
    /// after the others have ended too.
    /// </summary>
    protected override Task WaitUntilShown(
        IUiState state, IReadOnlyCollection<Task> showElementTasks, WaitForElementsUiStateVisibilityConfig config) =>
        Task.WhenAll(showElementTasks);

    protected override Task WaitUntilHidden(
        IUiState state, IReadOnlyCollection<Task> hideElementTasks, WaitForElementsUiStateVisibilityConfig config) =>
        Task.WhenAll(hideElementTasks);
}
