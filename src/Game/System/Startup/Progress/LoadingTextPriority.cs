namespace Korvex.Vantor.Startup;

/// <summary>Of the texts that wait, one of the highest is shown.</summary>
public enum LoadingTextPriority
{
    Low = 0,
    Default = 1,
    High = 2,
}
