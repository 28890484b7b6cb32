namespace Korvex.Vantor.Startup;

/// <summary>The registered text with the highest priority is shown.</summary>
public enum LoadingTextPriority
{
    Low = 0,
    Default = 1,
    High = 2,
}
