using Korvex.Vantor.Core.ChallengeTags.Data.Model;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Errors.Data;
using Korvex.Vantor.Global.Filtering.Data;
using Korvex.Vantor.ScenarioEditor.Filtering;
using Korvex.Vantor.System.Persistence.Model;

namespace Korvex.Vantor.Data;

/// <summary>
/// The state that outlives every area. The start-up fills it: the game with <see cref="FilteringModel"/>, the scenario
/// editor with <see cref="ScenarioEditorFilteringModel"/> in its place.
/// </summary>
public sealed class ApplicationDataModel : IGameAreaModel
{
    public TransientDomainModel<ScenarioEditorFilteringModel> ScenarioEditorFilteringModel { get; set; } = null!;

    public TransientDomainModel<FilteringModel> FilteringModel { get; set; } = null!;

    public TransientDomainModel<ChallengesTransientModel> ChallengesModel { get; set; } = null!;

    public TransientDomainModel<TagsTransientModel> TagsModel { get; set; } = null!;

    public TransientDomainModel<ErrorsTransientModel> ErrorsModel { get; set; } = null!;
}
