using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElements;

namespace Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;

/// <summary>The elements of <see cref="UiStatesGenerated.VotingSessionState"/>.</summary>
public sealed class VotingSessionStateElementReference : UiElementReference
{
    public Main_Background? Main_Background { get; set; }

    public VotingSession? VotingSession { get; set; }

    public CurrenciesPanel? CurrenciesPanel { get; set; }

    public MessageInbox? MessageInbox { get; set; }

    public CouncilChat? CouncilChat { get; set; }

    public Settings? Settings { get; set; }

    public GenericToast? GenericToast { get; set; }

    protected override void SetConcreteElements(UiElement[] elements)
    {
        Main_Background = elements[0] as Main_Background;
        VotingSession = elements[1] as VotingSession;
        CurrenciesPanel = elements[2] as CurrenciesPanel;
        MessageInbox = elements[3] as MessageInbox;
        CouncilChat = elements[4] as CouncilChat;
        Settings = elements[5] as Settings;
        GenericToast = elements[6] as GenericToast;
    }
}
