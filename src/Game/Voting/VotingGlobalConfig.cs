using Korvex.Engine.Assets;

namespace Korvex.Vantor.Meta.Voting.Config;

/// <summary>The length of a voting session.</summary>
public sealed class VotingGlobalConfig : DataAsset
{
    [Authored] private int _choicesPerVoting = 5;

    /// <summary>The number of pairs.</summary>
    public int ChoicesPerVoting => _choicesPerVoting;
}
