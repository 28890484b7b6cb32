/*
 * Groups the domains of one design under a single root for saving and loading. Only the map and
 * bulldozing wrappers write a persistent part; the others ignore their content in JSON and start
 * afresh after loading.
 */
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.Bulldozing.Data;
using Korvex.Vantor.Core.ChallengeRequirements.Data;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Submissions.Data;
using Korvex.Vantor.System.Persistence.Model;
using Newtonsoft.Json;

namespace Korvex.Vantor.Data;

/// <summary>The state of the design being built. Serialized as the challenge's save, in member order.</summary>
public sealed class CoreDataModel : IGameAreaModel
{
    /// <summary>
    /// Json.NET rejects a save where this is missing or null, so it cannot pass as an empty map.
    /// </summary>
    [JsonRequired]
    public DomainModel<PersistentMapDataModel, TransientMapDataModel> MapData { get; set; } = new();

    /// <summary>
    /// Optional in the save: when absent, the initializer's empty model stays.
    /// </summary>
    public DomainModel<BulldozingPersistentModel, BulldozingTransientModel> BulldozingModel { get; set; } = new();

    public TransientDomainModel<BuildToolsModel> BuildToolsModel { get; set; } = new();

    public TransientDomainModel<PlacementSourceTransientModel> PlacementSourceModel { get; set; } = new();

    public TransientDomainModel<SubmissionTransientModel> SubmissionModel { get; set; } = new();

    public TransientDomainModel<ChallengeProcessTransientModel> ChallengeRequirementModel { get; set; } = new();
}
