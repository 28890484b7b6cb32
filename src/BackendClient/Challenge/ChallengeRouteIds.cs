using Nimbral.Common;

namespace Korvex.Nimbral.Libs.Rest.Voting;

/// <summary>A schedule event's id as route text.</summary>
public readonly record struct EventId(string Id) : INimbralParam
{
    public string ToNimbralString() => Id;
}

/// <summary>A challenge's balancing GUID as text.</summary>
public readonly record struct ChallengeId(string Id) : INimbralParam
{
    public string ToNimbralString() => Id;
}
