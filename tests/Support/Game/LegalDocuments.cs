using Korvex.Engine;
using Korvex.LocalServices;

namespace Korvex.Testing.Game;

/// <summary>Gets tests and benchmarks past the privacy notice.</summary>
public static class LegalDocuments
{
    /// <summary>The SDK's record of the documents that were accepted on this machine.</summary>
    public static string AcceptedFile(DataFolders folders) => folders.InPersistent("Tivane/vantor/legal");

    /// <summary>Writes the record that an earlier start would have left. Call it before the game gets its service settings.</summary>
    public static void Accept(DataFolders folders, LocalServicesHost services)
    {
        var path = AcceptedFile(folders);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, $$"""{"Documents":["{{string.Join("\",\"", services.LegalDocumentTitles)}}"]}""");
    }
}
