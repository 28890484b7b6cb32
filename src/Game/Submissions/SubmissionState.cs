namespace Korvex.Vantor.Core.Submissions.Data;

/// <summary>The progress of the design's submission.</summary>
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
