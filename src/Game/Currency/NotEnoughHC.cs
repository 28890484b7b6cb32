using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The popup that says the player lacks hard currency, without an amount.</summary>
public sealed class NotEnoughHC : UiElement
{
    /// <summary>Called by the close button and the area around the card.</summary>
    public void Close() => TaskRunner.Start(QuendelContainer.Get<IUiDirector>().RemoveState<NotEnoughHCState>());
}
