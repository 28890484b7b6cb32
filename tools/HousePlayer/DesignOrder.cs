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

    /// <summary>The town on a challenge's picture in the menu: of the best quality, but none of the house designs.</summary>
    public static DesignOrder Example(string challenge, string content)
    {
        var orders = ReadAll(Path.Combine(content, "balancing", "House.yaml"));
        var land = orders.FirstOrDefault(order => order.Challenge == challenge)?.Land ?? 0;
        return new DesignOrder($"{challenge}00.jpg", Quality: 1, Rank: 0, land + 1);
    }

    public static IEnumerable<DesignOrder> ReadAll(string file) => new CaldorResourceReader().ReadFile(file).Data["Challenges"]!
        .SelectMany(static (challenge, land) => challenge["Designs"]!
            .OrderByDescending(static design => (float)design["Quality"]!)
            .Select((design, rank) => new DesignOrder((string)design["Picture"]!, (float)design["Quality"]!, rank, land)));
}
