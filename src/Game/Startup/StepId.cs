using Korvex.Library.Component.TaskDependency;

namespace Korvex.Vantor.System.Startup;

/// <summary>Identifies a loading step. Logs and the restart warning show it.</summary>
public sealed class StepId(string id) : TaskID(id);
