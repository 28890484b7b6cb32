using Korvex.Engine;
using Korvex.Quendel.Core;

namespace Korvex.Quendel.UI.UiSystem.Utils;

/// <summary>Lets an authored button close the topmost state.</summary>
public sealed class RemoveActiveUiStateHelper : Component
{
    public void RemoveActiveUiState() => _ = QuendelContainer.Get<IUiDirector>().RemoveActiveState();
}
