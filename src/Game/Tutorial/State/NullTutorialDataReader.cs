namespace Korvex.Vantor.Global.Tutorial;

/// <summary>For programs without a tutorial.</summary>
public sealed class NullTutorialDataReader : ITutorialDataReader
{
    public bool IsFlagSet(TutorialBoolFlags flags) => false;

    public TutorialBoolFlags GetCurrentFlags() => TutorialBoolFlags.None;

    public bool IsSystemActive() => false;
}
