using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElements;

namespace Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;

/// <summary>The elements of <see cref="UiStatesGenerated.PlayerEditState"/>.</summary>
public sealed class PlayerEditStateElementReference : UiElementReference
{
    public DarkeningOverlay? DarkeningOverlay { get; set; }

    public PlayerEdit? PlayerEdit { get; set; }

    public Main_SidePanel? Main_SidePanel { get; set; }

    public MessageInbox? MessageInbox { get; set; }

    public CouncilChat? CouncilChat { get; set; }

    public Settings? Settings { get; set; }

    public CurrenciesPanel? CurrenciesPanel { get; set; }

    public GenericToast? GenericToast { get; set; }

    protected override void SetConcreteElements(UiElement[] elements)
    {
        DarkeningOverlay = elements[0] as DarkeningOverlay;
        PlayerEdit = elements[1] as PlayerEdit;
        Main_SidePanel = elements[2] as Main_SidePanel;
        MessageInbox = elements[3] as MessageInbox;
        CouncilChat = elements[4] as CouncilChat;
        Settings = elements[5] as Settings;
        CurrenciesPanel = elements[6] as CurrenciesPanel;
        GenericToast = elements[7] as GenericToast;
    }
}
