using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.Fake;

namespace Korvex.LocalServices.Challenges;

/// <summary>The authored designs of house players, the computer rivals of a player who plays alone.</summary>
internal sealed class HouseFile
{
    /// <summary>How many of a challenge's designs take part in one run.</summary>
    public int DesignsPerRun { get; set; }

    public List<HouseDesigns> Challenges { get; set; } = [];

    public List<HouseDesign> DesignsOf(Guid challenge) => Challenges.Find(entry => entry.Challenge.Guid == challenge)?.Designs ?? [];
}

/// <summary>What the computer rivals enter in the runs of one challenge.</summary>
internal sealed class HouseDesigns
{
    public ResourceRef<ChallengeResource> Challenge { get; set; }

    public List<HouseDesign> Designs { get; set; } = [];
}

/// <summary>One design: its author, its image's file name and its quality from 0 to 1.</summary>
internal sealed class HouseDesign
{
    public ResourceRef<FakeUserResource> Author { get; set; }

    public string Picture { get; set; } = "";

    public double Quality { get; set; }
}
