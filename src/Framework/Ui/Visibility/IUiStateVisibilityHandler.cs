using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Visual;

/// <summary>Decides when a state counts as shown or hidden, for one config type.</summary>
public interface IUiStateVisibilityHandler
{
    Type ConfigType { get; }

    Task WaitUntilShown(IUiState state, IReadOnlyCollection<Task> showElementTasks, IUiStateVisibilityConfig config);

    Task WaitUntilHidden(IUiState state, IReadOnlyCollection<Task> hideElementTasks, IUiStateVisibilityConfig config);
}
