/*
 * Holds step ids for the main menu, each created once from its property's own name, so that steps
 * can refer to one another in prerequisite lists without holding the step objects.
 */
using Korvex.Library.Component.TaskDependency;

namespace Korvex.Vantor.System.Startup;

/// <summary>The steps specific to the main menu.</summary>
public static class MetaSteps
{
    public static TaskID Voting { get; } = new StepId(nameof(Voting));

    public static TaskID RequestChallengesStep { get; } = new StepId(nameof(RequestChallengesStep));

    public static TaskID RequestMessageInboxStep { get; } = new StepId(nameof(RequestMessageInboxStep));

    public static TaskID ClaimLevels { get; } = new StepId(nameof(ClaimLevels));

    public static TaskID Leaderboards { get; } = new StepId(nameof(Leaderboards));

    public static TaskID EnableScreenDimming { get; } = new StepId(nameof(EnableScreenDimming));
}
