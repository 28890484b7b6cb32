using Nimbral.Common.Caldor;

namespace Korvex.HousePlayer;

/// <summary>One design to build. Its picture is named after the challenge, with a two-digit number.</summary>
/// <param name="Picture">The file name.</param>
/// <param name="Quality">From 0 to 1.</param>
/// <param name="Rank">Position among the challenge's designs; 0 is the best.</param>
/// <param name="Land">Position of the challenge in the file.</param>
internal sealed record DesignOrder(string Picture, float Quality, int Rank, int Land)
{
    public string Challenge => Path.GetFileNameWithoutExtension(Picture)[..^2];

    public int Seed => Land * 100 + Rank;

    public static IEnumerable<DesignOrder> ReadAll(string file) => new CaldorResourceReader().ReadFile(file).Data["Challenges"]!
        .SelectMany(static (challenge, land) => challenge["Designs"]!
            .OrderByDescending(static design => (float)design["Quality"]!)
            .Select((design, rank) => new DesignOrder((string)design["Picture"]!, (float)design["Quality"]!, rank, land)));
}
