using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElements;

namespace Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;

/// <summary>The elements of <see cref="UiStatesGenerated.PlayerProgressionState"/>.</summary>
public sealed class PlayerProgressionStateElementReference : UiElementReference
{
    public Main_Background? Main_Background { get; set; }

    public PlayerProgression? PlayerProgression { get; set; }

    public MessageInbox? MessageInbox { get; set; }

    public CouncilChat? CouncilChat { get; set; }

    public Settings? Settings { get; set; }

    public CurrenciesPanel? CurrenciesPanel { get; set; }

    protected override void SetConcreteElements(UiElement[] elements)
    {
        Main_Background = elements[0] as Main_Background;
        PlayerProgression = elements[1] as PlayerProgression;
        MessageInbox = elements[2] as MessageInbox;
        CouncilChat = elements[3] as CouncilChat;
        Settings = elements[4] as Settings;
        CurrenciesPanel = elements[5] as CurrenciesPanel;
    }
}
