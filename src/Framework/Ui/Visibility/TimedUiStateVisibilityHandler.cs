/*
 * Makes a state count as shown or hidden once the configured duration has passed.
 */
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Visual;

/// <summary>Waits for a fixed time, whatever the elements do.</summary>
public sealed class TimedUiStateVisibilityHandler : UiStateVisibilityHandler<TimedUiStateVisibilityConfig>
{
    /// <summary>
    /// The element tasks are not observed, so a slow or failed one neither delays nor fails this
    /// wait.
    /// </summary>
    protected override async Task WaitUntilShown(
        IUiState state, IReadOnlyCollection<Task> showElementTasks, TimedUiStateVisibilityConfig config) =>
        await config.Duration;

    protected override async Task WaitUntilHidden(
        IUiState state, IReadOnlyCollection<Task> hideElementTasks, TimedUiStateVisibilityConfig config) =>
        await config.Duration;
}
