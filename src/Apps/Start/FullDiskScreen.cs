using Korvex.Engine;
using Korvex.Engine.Content;
using Korvex.Engine.Desktop;
using Korvex.Engine.Devices;
using Korvex.Vantor.Startup;

namespace Vantor;

/// <summary>Occupies the window in place of the game while the data folder's disk is full.</summary>
internal static class FullDiskScreen
{
    /// <summary>True when the player wants to try again.</summary>
    public static bool AskToRetry(DesktopHost desktop, BuildFlavour flavour, DataFolders folders)
    {
        using var engine = new EngineHost(new EngineServices(
            flavour, desktop.Device, folders, new MemoryPreferences(), desktop.Input, desktop.Clipboard, new TextEntries(), EngineLog.Fallback)
        { Catalogue = ContentCatalogue.Read(folders.Content) });
        var answer = FullDiskNotice.Ask();
        while (!answer.IsCompleted && !engine.QuitRequested) desktop.Step(engine);
        return answer is { IsCompleted: true, Result: true };
    }
}
