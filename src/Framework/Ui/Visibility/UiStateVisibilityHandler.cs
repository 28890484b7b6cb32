/*
 * Lets a derived handler work with its own config class: the public methods cast the config and
 * forward to the abstract overloads.
 */
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Visual;

/// <summary>Base of the handlers, for one class of configuration.</summary>
public abstract class UiStateVisibilityHandler<T> : IUiStateVisibilityHandler
    where T : class, IUiStateVisibilityConfig
{
    public Type ConfigType => typeof(T);

    /// <summary>
    /// The config must be a T, as announced by ConfigType; another class fails with an
    /// InvalidCastException before any waiting starts. The element tasks are passed on untouched.
    /// </summary>
    public Task WaitUntilShown(IUiState state, IReadOnlyCollection<Task> showElementTasks, IUiStateVisibilityConfig config) =>
        WaitUntilShown(state, showElementTasks, (T)config);

    public Task WaitUntilHidden(IUiState state, IReadOnlyCollection<Task> hideElementTasks, IUiStateVisibilityConfig config) =>
        WaitUntilHidden(state, hideElementTasks, (T)config);

    protected abstract Task WaitUntilShown(IUiState state, IReadOnlyCollection<Task> showElementTasks, T config);

    protected abstract Task WaitUntilHidden(IUiState state, IReadOnlyCollection<Task> hideElementTasks, T config);
}
