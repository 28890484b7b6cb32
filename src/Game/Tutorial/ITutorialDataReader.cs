using Korvex.Vantor.System.Persistence.DataAccess;

namespace Korvex.Vantor.Global.Tutorial;

/// <summary>Tells the rest of the game what the tutorial changes now.</summary>
public interface ITutorialDataReader : IDataReader
{
    /// <summary>True when all of them are set.</summary>
    bool IsFlagSet(TutorialBoolFlags flags);

    TutorialBoolFlags GetCurrentFlags();

    bool IsSystemActive();
}
