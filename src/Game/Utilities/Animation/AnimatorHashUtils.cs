using Korvex.Engine.Animation;

namespace Korvex.Vantor.Utilities;

/// <summary>
/// Hashes of the animator parameters that code sets. Some strings differ from their field names; the animators use exactly
/// these strings.
/// </summary>
public static class AnimatorHashUtils
{
    public static readonly int Valid = StringToHash("Valid");
    public static readonly int Reset = StringToHash("Reset");
    public static readonly int Visible = StringToHash("Visible");
    public static readonly int Show = StringToHash("Show");
    public static readonly int Hide = StringToHash("Hide");
    public static readonly int ContentLoaded = StringToHash("ContentLoaded");
    public static readonly int Active = StringToHash("Active");
    public static readonly int Back = StringToHash("Back");
    public static readonly int Up = StringToHash("Up");
    public static readonly int Down = StringToHash("Down");
    public static readonly int Out = StringToHash("Out");
    public static readonly int Completed = StringToHash("Completed");
    public static readonly int Open = StringToHash("Open");
    public static readonly int SetActive = StringToHash("SetActive");
    public static readonly int SetInactive = StringToHash("SetInactive");
    public static readonly int SetState = StringToHash("SetState");
    public static readonly int Progress = StringToHash("Progress");
    public static readonly int Place = StringToHash("Place");
    public static readonly int Move = StringToHash("Move");
    public static readonly int Picked = StringToHash("Picked");
    public static readonly int UpdateAmount = StringToHash("UpdateAmount");
    public static readonly int Owned = StringToHash("Owned");
    public static readonly int Purchase = StringToHash("Purchase");
    public static readonly int PurchaseConfirmed = StringToHash("PurchaseConfirmed");
    public static readonly int PickUp = StringToHash("PickUp");
    public static readonly int Collapse = StringToHash("Collaps");
    public static readonly int Expand = StringToHash("Expand");
    public static readonly int SecondaryMode = StringToHash("SecondaryMode");
    public static readonly int ToggleMode = StringToHash("ToggleMode");
    public static readonly int VotingChoiceImageLoaded = StringToHash("ImageLoaded");
    public static readonly int VotingChoiceReset = StringToHash("Reset");
    public static readonly int VotingChoiceSelected = StringToHash("Selected");
    public static readonly int VotingChoiceNotSelected = StringToHash("NotSelected");
    public static readonly int VotingChoiceNoneSelected = StringToHash("NoneSelected");
    public static readonly int VotingChoiceNext = StringToHash("Next");
    public static readonly int VotingSubmissionsLoaded = StringToHash("SubmissionsLoaded");
    public static readonly int VotingSubmissionSelected = StringToHash("SubmissionSelected");
    public static readonly int VotingSessionCompleted = StringToHash("SessionCompleted");
    public static readonly int VotingMainChallengeLoaded = StringToHash("ChallengeLoaded");
    public static readonly int Submit = StringToHash("Submit");
    public static readonly int SubmissionSuccessful = StringToHash("SubmissionSuccessful");
    public static readonly int SubmissionError = StringToHash("SubmissionError");
    public static readonly int TopPanelSubmissionStart = StringToHash("SubmissionStart");
    public static readonly int TopPanelSubmissionError = StringToHash("SubmissionError");
    public static readonly int TopPanelSubmissionEnd = StringToHash("SubmissionEnd");
    public static readonly int LevelUp = StringToHash("LevelUp");
    public static readonly int LevelUpFinished = StringToHash("LevelUpFinished");
    public static readonly int ExecuteLevelUp = StringToHash("ExecuteLevelup");
    public static readonly int LevelUpFailed = StringToHash("LevelUpFailed");
    public static readonly int MessageSelected = StringToHash("MessageSelected");
    public static readonly int UpdateState = StringToHash("UpdateState");
    public static readonly int Read = StringToHash("Read");
    public static readonly int Change = StringToHash("Change");
    public static readonly int Unlock = StringToHash("Unlock");
    public static readonly int SetUnlocked = StringToHash("SetUnlocked");
    public static readonly int SetLocked = StringToHash("SetLocked");
    public static readonly int Rating = StringToHash("Rating");
    public static readonly int RequirementsCompleted = StringToHash("RequirementsCompleted");
    public static readonly int ChallengeInProgress = StringToHash("ChallengeInProgress");
    public static readonly int PurchaseSuccessful = StringToHash("PurchaseSuccessful");
    public static readonly int RequirementFulfilled = StringToHash("RequirementFulfilled");

    /// <summary>A separate parameter, spelled with a double "l".</summary>
    public static readonly int PurchaseSuccessfull = StringToHash("PurchaseSuccessfull");

    public static readonly int PurchaseFailed = StringToHash("PurchaseFailed");
    public static readonly int PracticeChallenge = StringToHash("PracticeChallenge");
    public static readonly int Orientation_Right = StringToHash("Orientation_Right");
    public static readonly int Orientation_Left = StringToHash("Orientation_Left");
    public static readonly int VerticalAlignment = StringToHash("VerticalAlignment");

    public static int StringToHash(string toHash) => AnimatorNames.Hash(toHash);
}
