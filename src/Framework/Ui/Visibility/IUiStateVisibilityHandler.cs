using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Visual;

/// <summary>Says when a state of one kind of configuration counts as shown or hidden.</summary>
public interface IUiStateVisibilityHandler
{
    Type ConfigType { get; }

    Task WaitUntilShown(IUiState state, IReadOnlyCollection<Task> showElementTasks, IUiStateVisibilityConfig config);

    Task WaitUntilHidden(IUiState state, IReadOnlyCollection<Task> hideElementTasks, IUiStateVisibilityConfig config);
}
