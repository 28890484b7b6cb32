namespace Korvex.Vantor.Core.Confirmation;

/// <summary>The panel on which the player confirms, retries or cancels a drawn road.</summary>
public interface IConfirmationPanelContainer : IGlobalService
{
    void SetVisible(bool visible);

    void SetOkButtonEnabled(bool isEnabled);

    void SetRetryButtonVisible(bool visible);
}
