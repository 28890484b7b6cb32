namespace Korvex.Vantor.Global.Tutorial;

/// <summary>Reads the tutorial's current effects on the rest of the game.</summary>
public interface ITutorialDataReader : IDataReader
{
    /// <summary>True when all of them are set.</summary>
    bool IsFlagSet(TutorialBoolFlags flags);

    TutorialBoolFlags GetCurrentFlags();

    bool IsSystemActive();
}
