using Korvex.Library.Component.TaskDependency;
using Korvex.Quendel.UI.UiSystem.UiElements;

namespace Korvex.Vantor.System.Bootstraps;

/// <summary>Ends a failed load in the restart warning, so that the loading screen never stays indefinitely.</summary>
internal static class LoadingFailure
{
    private static readonly TaskID _outsideAnyStep = new("Loading");

    public static SoftResetWarning? Warning => Find.First<ApplicationObjectDependencies>()?.SoftResetWarning;

    /// <summary>For a failure that belongs to no single step.</summary>
    public static void Show(Exception exception) => Warning?.Show(_outsideAnyStep, exception);
}
