/*
 * Loads the legal documents from YAML into plain objects that LegalRoutes can serve. Read parses
 * the file, throws on the first document that lacks a title or text or has an unknown type, and
 * fills in the folder placeholder. Callers therefore get a complete list or an exception.
 */
using Korvex.LocalServices.Balancing;

namespace Korvex.LocalServices.Publisher.Legal;

/// <summary>The authored legal documents, from Legal.yaml.</summary>
internal sealed class LegalFile
{
    public static string[] Types { get; } = ["privacy", "terms-of-use", "notice"];

    public List<LegalDocument> Documents { get; set; } = [];

    /// <exception cref="InvalidDataException">The file is invalid.</exception>
    public static LegalFile Read(LocalServicesOptions options)
    {
        var path = Path.Combine(options.ContentFolder, "balancing", "Legal.yaml");
        var file = ContentFile.Read<LegalFile>(path);
        foreach (var document in file.Documents)
        {
            if (string.IsNullOrEmpty(document.Title) || string.IsNullOrEmpty(document.Text) || !Types.Contains(document.Type))
                throw new InvalidDataException($"{path}: '{document.Title}' needs a title, a text and one of the types {string.Join(", ", Types)}");
            // DataFolder stands in only when GameDataFolder is null; an empty GameDataFolder would
            // leave no path in the text. A text without the placeholder passes through unchanged.
            document.Text = document.Text.Replace("{folder}", options.GameDataFolder ?? options.DataFolder, StringComparison.Ordinal);
        }

        return file;
    }
}

/// <summary>One document in one language. Its translations have the same title and type.</summary>
internal sealed class LegalDocument
{
    public const string DefaultLanguage = "en";

    public string Title { get; set; } = "";

    public string Type { get; set; } = "";

    public string Language { get; set; } = DefaultLanguage;

    public string Text { get; set; } = "";
}
