namespace Korvex.Vantor.Data;

/// <summary>Keeps the player's unfinished design of each challenge.</summary>
public interface IChallengeSaveGameService : IService
{
    /// <summary>File errors propagate to the caller.</summary>
    void PersistCurrentChallengeData();

    /// <inheritdoc cref="PersistCurrentChallengeData"/>
    void WipeCurrentChallengeData();
}
