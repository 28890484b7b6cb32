namespace Korvex.Vantor.Global.Tutorial;

/// <summary>Reports that no flag is set, for programs without a tutorial.</summary>
public sealed class NullTutorialDataReader : ITutorialDataReader
{
    public bool IsFlagSet(TutorialBoolFlags flags) => false;

    public TutorialBoolFlags GetCurrentFlags() => TutorialBoolFlags.None;

    public bool IsSystemActive() => false;
}
