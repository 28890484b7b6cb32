namespace Korvex.Vantor.Core.Submissions.Data;

/// <summary>Tells the diorama view and the top bar how far the submission has come.</summary>
public sealed class SubmissionDataReader(SubmissionTransientModel model) : IDataReader
{
    public SubmissionState GetSubmissionState() => model.SubmissionState;

    /// <inheritdoc cref="SubmissionTransientModel.IsUnconfirmed"/>
    public bool IsUnconfirmed() => model.IsUnconfirmed;
}

/// <summary>Changes the state of the current submission; only the service holds one.</summary>
public sealed class SubmissionDataWriter(SubmissionTransientModel model) : IDataWriter
{
    public void SetSubmissionState(SubmissionState state) => model.SubmissionState = state;

    public void SetUnconfirmed(bool isUnconfirmed) => model.IsUnconfirmed = isUnconfirmed;
}
