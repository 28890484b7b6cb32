/*
 * Loads the achievement definitions and checks them as a whole, so that an authoring mistake fails
 * the load and not a later request. Read stops at the first invalid entry and replaces relative
 * image names with paths under the balancing folder. AchievementRoutes depends on the checked
 * rules: unique ids without white space and ordered progress bounds.
 */
using Korvex.LocalServices.Balancing;

namespace Korvex.LocalServices.Publisher.Achievements;

/// <summary>The authored achievements, from Achievements.yaml.</summary>
internal sealed class AchievementsFile
{
    public List<Achievement> Achievements { get; set; } = [];

    /// <exception cref="InvalidDataException">The file is invalid.</exception>
    public static AchievementsFile Read(LocalServicesOptions options)
    {
        var folder = Path.Combine(options.ContentFolder, "balancing");
        var path = Path.Combine(folder, "Achievements.yaml");
        var file = ContentFile.Read<AchievementsFile>(path);
        // Keyed by namespace and id together, so two games may use the same id but one game may
        // not use it twice.
        var ids = new HashSet<(string, string)>();
        foreach (var achievement in file.Achievements)
        {
            // Adding to the set is the uniqueness test, since Add returns false for a pair already
            // present. It stands last so that only well-formed ids are recorded.
            var hasValidId = !string.IsNullOrEmpty(achievement.Id) && !achievement.Id.Any(char.IsWhiteSpace) && ids.Add((achievement.Namespace, achievement.Id));
            if (!hasValidId || string.IsNullOrEmpty(achievement.Namespace) || achievement.ProgressMin > achievement.ProgressMax)
                throw new InvalidDataException($"{path}: '{achievement.Id}' needs a namespace, a unique id without white space and ProgressMin <= ProgressMax");

            achievement.AchievedImage = Resolve(achievement.AchievedImage);
            achievement.UnachievedImage = Resolve(achievement.UnachievedImage);
        }

        return file;

        // No image is allowed and stays null; a named image that is not on disk fails the load.
        string? Resolve(string? image) => image is null ? null
            : Path.Combine(folder, image) is var found && File.Exists(found) ? found
            : throw new InvalidDataException($"{path}: the image '{image}' does not exist");
    }
}

/// <summary>One achievement of one game. Titles and descriptions are keyed by language code; images are authored relative to the file.</summary>
internal sealed class Achievement
{
    public string Namespace { get; set; } = "";

    public string Id { get; set; } = "";

    public string Name { get; set; } = "";

    public Dictionary<string, string> Titles { get; set; } = [];

    public Dictionary<string, string> Descriptions { get; set; } = [];

    public bool Hidden { get; set; }

    /// <summary>
    /// Both bounds are inclusive limits for the stored progress, and they may be equal.
    /// </summary>
    public int ProgressMin { get; set; }

    public int ProgressMax { get; set; }

    /// <summary>
    /// Holds the authored name until Read replaces it with the resolved path.
    /// </summary>
    public string? AchievedImage { get; set; }

    public string? UnachievedImage { get; set; }
}
