using Korvex.Vantor.System.Persistence.Model;

namespace Korvex.Vantor.Core.Submissions.Data;

/// <summary>How far the submission of the current design has come. Not saved.</summary>
public sealed class SubmissionTransientModel : ISimpleTransientModel
{
    public SubmissionState SubmissionState { get; set; }

    /// <summary>True when a submission failed without a response, so the backend may have accepted and charged it.</summary>
    public bool IsUnconfirmed { get; set; }

    public void Initialize()
    {
    }
}
