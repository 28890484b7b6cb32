using Korvex.Engine.Animation;
using Korvex.Vantor.Global.Tutorial.Config.TutorialSteps.TutorialStepElementData;

namespace Korvex.Vantor.Global.Tutorial.Ui;

/// <summary>The mascot, who walks in, presents and walks out. Between two steps that both show him, he stays and presents again.</summary>
public sealed class TutorialBrimsy : TutorialUiElement
{
    [Authored] private Animator _animator = null!;
    [Authored] private RectTransform _uiRect = null!;

    private readonly List<string> _firedTriggers = [];

    public override TutorialUiElementType ElementType => TutorialUiElementType.Brimsy;

    protected override void Execute(TutorialStepTransition transition, TutorialStepElementConfigData settings, TutorialUiController controller)
    {
        var brimsy = (BrimsyConfigData)settings;
        Owner.SetActive(true);

        // A trigger that the animator has not used would otherwise undo this transition later.
        _firedTriggers.ForEach(_animator.ResetTrigger);
        _firedTriggers.Clear();
        if (transition != TutorialStepTransition.Enter)
        {
            Fire(brimsy.ExitAnimation);
            return;
        }

        Fire(brimsy.EnterAnimation);
        Fire(brimsy.PresentAnimation);
        _uiRect.AnchorMin = brimsy.AnchorMin;
        _uiRect.AnchorMax = brimsy.AnchorMax;
        _uiRect.AnchoredPosition = brimsy.Position;
        _uiRect.LocalScale = new Vector3(brimsy.Scale);
        _uiRect.LocalEuler = new Vector3(0, brimsy.Orientation == TutorialElementOrientation.Left ? 180 : 0, 0);
    }

    private void Fire(string trigger)
    {
        if (trigger == "") return;
        _animator.SetTrigger(trigger);
        _firedTriggers.Add(trigger);
    }
}
