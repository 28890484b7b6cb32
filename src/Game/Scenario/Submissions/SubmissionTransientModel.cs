using Korvex.Vantor.System.Persistence.Model;

namespace Korvex.Vantor.Core.Submissions.Data;

/// <summary>The state of the current submission.</summary>
public sealed class SubmissionTransientModel : ISimpleTransientModel
{
    public SubmissionState SubmissionState { get; set; }

    public void Initialize()
    {
    }
}
