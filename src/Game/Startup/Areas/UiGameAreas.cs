namespace Korvex.Vantor.System.Bootstraps;

/// <summary>The areas' names in the UI setup.</summary>
public static class UiGameAreas
{
    public const string Meta = "Meta";
    public const string Scenario = "Scenario";
    public const string Development = "DevelopmentUI";
}
