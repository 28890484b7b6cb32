using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Graph.Validation.Validators;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Core.Validation;
using Korvex.Vantor.Global.Configs;

namespace Korvex.Vantor.Core.Roads.Graph.Validation;

/// <summary>The segment that the road validators check.</summary>
public readonly record struct RoadValidationData(SegmentId SegmentId, RoadGraphViewType ViewType);

/// <summary>The stretch of a road that a planned junction's mesh will cover, in metres from the road's start.</summary>
internal readonly record struct JunctionClaim(SegmentId Road, RoadGraphViewType View, float From, float To)
{
    public bool Overlaps(JunctionClaim other) => Road == other.Road && View == other.View && From < other.To && other.From < To;
}

/// <summary>Decides whether a drawn road may be built. The order of the validators decides which reason the player reads.</summary>
public sealed class RoadValidator(
    RoadGraphDataReader roadGraphDataReader, RoadsGlobalConfig roadsGlobalConfig, AreaBoundsAdapter areaBoundsAdapter)
    : ValidationChain<RoadValidator, RoadValidationData>
{
    private readonly IConfigDataReader _configs = DataReaders.Cache.Require<IConfigDataReader>();

    public AreaBoundsAdapter AreaBoundsAdapter { get; } = areaBoundsAdapter;

    public RoadsGlobalConfig RoadsGlobalConfig { get; } = roadsGlobalConfig;

    public RoadGraphDataReader RoadGraphDataReader { get; } = roadGraphDataReader;

    internal RoadCourse Course { get; } = new(roadGraphDataReader);

    /// <summary>Where the last road fails. Null if it is valid, or fails as a whole.</summary>
    public Vector3? FaultPosition { get; private set; }

    /// <summary>Filled by the junction validator for the validators that follow it.</summary>
    internal List<JunctionClaim> JunctionClaims { get; } = [];

    protected override IValidator<RoadValidator, RoadValidationData>[] Validators =>
        [new RoadLengthValidator(), new RoadJunctionValidator(), new RoadCurveAngleValidator(), new RoadMinimumDistanceValidator()];

    public override ValidationResult Validate(RoadValidationData data)
    {
        FaultPosition = null;
        return base.Validate(data);
    }

    internal RoadConfig RoadTypeOf(SegmentId segment, RoadGraphViewType view) =>
        _configs.GetRoadConfig(RoadGraphDataReader.GetSegment(segment, view).RoadResourceRef) ??
        throw new InvalidOperationException($"The road type of {segment} has no configuration.");

    /// <param name="fault">Null succeeds.</param>
    /// <param name="failure">The reason if there is a fault.</param>
    internal void Report(Vector3? fault, ValidationResult failure)
    {
        FaultPosition = fault;
        if (fault is null) Succeed();
        else Fail(failure);
    }
}
