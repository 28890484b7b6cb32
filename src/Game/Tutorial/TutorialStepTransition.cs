namespace Korvex.Vantor.Global.Tutorial;

/// <summary>What happens to a step; also names the list of conditions that causes it.</summary>
public enum TutorialStepTransition
{
    Enter = 0,
    Exit = 1,
    Abort = 2,
}
