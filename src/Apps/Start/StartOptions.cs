using Korvex.Engine;

namespace Vantor;

/// <summary>What the player wrote behind the command.</summary>
internal sealed record StartOptions(string? Scene = null, string? Picture = null)
{
    /// <summary>Null after a message about what is wrong.</summary>
    public static StartOptions? Parse(string[] words, BuildFlavour flavour)
    {
        var options = new StartOptions();
        for (var i = 0; i < words.Length; i += 2)
        {
            var value = i + 1 < words.Length ? words[i + 1] : null;
            if (words[i] == "--picture" && value is not null) options = options with { Picture = value };
            else if (words[i] == "--scene" && value is not null && flavour != BuildFlavour.Release) options = options with { Scene = value };
            else
            {
                Console.Error.WriteLine($"'{words[i]}' is not understood. Known are --picture FILE and, in the development and maker programs, --scene NAME.");
                return null;
            }
        }

        return options;
    }
}
