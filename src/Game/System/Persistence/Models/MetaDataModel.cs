using Korvex.Vantor.Meta.Voting.Data;
using Korvex.Vantor.System.Persistence.Model;

namespace Korvex.Vantor.Data;

/// <summary>The state of the main menu; its loading step fills it.</summary>
public sealed class MetaDataModel : IGameAreaModel
{
    public TransientDomainModel<VotingTransientModel> VotingModel { get; set; } = null!;
}
