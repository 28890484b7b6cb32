namespace Korvex.Quendel.UI.UiSystem.Core;

/// <summary>The open states.</summary>
public sealed class UiStateStack : UiStack<IUiState>
{
    /// <summary>The topmost one.</summary>
    public IUiState? ActiveState => Item(Count - 1);
}
