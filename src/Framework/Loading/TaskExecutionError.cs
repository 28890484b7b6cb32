namespace Korvex.Library.Component.TaskDependency;

/// <summary>Why a task failed.</summary>
/// <param name="ErrorCode">0 or less when there is no code.</param>
/// <param name="ErrorLocaId">Localization id of the text for the player.</param>
/// <param name="Message">For the log.</param>
public readonly record struct TaskExecutionError(int ErrorCode, string? ErrorLocaId, string? Message);
