using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.Tutorial.Config.TutorialSteps.TutorialStepElementData;

namespace Korvex.Vantor.Global.Tutorial.Ui;

/// <summary>A hint. All hints share the controller's box and labels; each kind adds its own picture.</summary>
public sealed class TutorialInfoBox : TutorialUiElement
{
    private static readonly ILogger _logger = LoggerProvider.Get<TutorialInfoBox>();

    public override TutorialUiElementType ElementType => TutorialUiElementType.InfoBox;

    protected override void Execute(TutorialStepTransition transition, TutorialStepElementConfigData settings, TutorialUiController controller)
    {
        if (transition != TutorialStepTransition.Enter)
        {
            if (controller.FindActive<TutorialInfoBox>() is { } other) other.ShowAgain();
            else controller.InfoBoxAnimator.SetBool("Visible", false);
            return;
        }

        var box = (InfoBoxConfigData)settings;
        controller.DisableTutorialElementsOfType(typeof(TutorialInfoBox));
        controller.InfoBoxParentSceneObject.SetActive(true);
        Owner.SetActive(true);
        controller.InfoBoxRootRect.AnchorMin = box.AnchorMin;
        controller.InfoBoxRootRect.AnchorMax = box.AnchorMax;
        controller.InfoBoxRootRect.AnchoredPosition = box.Position;
        controller.InfoBoxElementRect.SizeDelta = box.Size;
        SetText(controller.InfoBoxTitle, box.TitleElementLocaId, box.TitleElementTest);
        SetText(controller.InfoBoxText, box.TextElementLocaId, box.TextElementTest);

        var animator = controller.InfoBoxAnimator;
        animator.SetTrigger(box.Orientation == TutorialElementOrientation.Right ? "Orientation_Right" : "Orientation_Left");
        animator.SetFloat("VerticalAlignment", box.VerticalAlignment);
        animator.SetBool("Visible", true);
    }

    private static void SetText(RichLabel label, string locaId, string literal)
    {
        if (locaId == "") label.Text = literal;
        else if (DataReaders.Cache.Find<LocaDataReader>() is { } texts) label.Text = texts.Tr(locaId, $"*{locaId}*");
        else _logger.Info("Loca data reader not found (loca not supported when previewing TutorialUi)");
    }
}
