using Korvex.LocalServices.Balancing;

namespace Korvex.LocalServices.Publisher.Mods;

/// <summary>The authored mod settings of each game, from Mods.yaml.</summary>
internal sealed class ModsFile
{
    public List<ModGame> Games { get; set; } = [];

    /// <exception cref="InvalidDataException">The file is invalid.</exception>
    public static ModsFile Read(LocalServicesOptions options)
    {
        var path = Path.Combine(options.ContentFolder, "balancing", "Mods.yaml");
        var file = ContentFile.Read<ModsFile>(path);
        return file.Games.Find(static game => string.IsNullOrEmpty(game.Name) || game.Extension?.All(char.IsAsciiLetterOrDigit) != true) is { } invalid
            ? throw new InvalidDataException($"{path}: '{invalid.Name}' needs a name, and its extension may hold only letters and digits")
            : file;
    }

    /// <summary>Returns null for a game that is not listed; its mods have no extension and may carry any tags.</summary>
    public ModGame? Find(string gameNamespace) => Games.Find(game => game.Name == gameNamespace);
}

/// <summary>The file extension and the tags of one game's mods.</summary>
internal sealed class ModGame
{
    /// <summary>The game's namespace.</summary>
    public string Name { get; set; } = "";

    public string Extension { get; set; } = "";

    public List<string> Tags { get; set; } = [];
}
