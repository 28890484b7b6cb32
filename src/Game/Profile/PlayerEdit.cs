using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Meta.PlayerProfile;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The name editor. It shows nothing but the text entry, and closes with it.</summary>
public sealed class PlayerEdit : ControllerElement<EditPlayerProfileController>
{
    public override void PostShow() => Controller?.EditPlayerName();

    protected override void OnCreated() => Controller?.OnFinished += Close;

    /// <summary>A click outside may have closed it while the new name was being saved.</summary>
    private static void Close() => TaskRunner.Start(QuendelContainer.Get<IUiDirector>().RemoveStateIfOpen<PlayerEditState>());
}
