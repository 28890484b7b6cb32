namespace Korvex.Vantor.Core.Submissions.Data;

/// <summary>The steps of submitting a design, from the requirements to the backend's answer.</summary>
public enum SubmissionState
{
    None = 0,
    Ready = 1,
    DependenciesNotMet = 2,
    StructuresNotBought = 3,
    Started = 4,
    StartedInventoryShown = 5,
    Completed = 6,
    Failed = 7,
}
