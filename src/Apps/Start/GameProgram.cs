/*
 * Starts the game. Run parses the options, locks the data folder, and then sets up the log, the
 * settings, the local backend, the window and the engine, in that order. It goes on either with
 * one standalone scene or with the normal game, and ends in the interactive loop or with one saved
 * screenshot. The using declarations clean up in reverse, so the engine goes before the window and
 * the folder lock goes last. The exit code is 0 on success, 1 when the lock or the picture fails,
 * and 2 for invalid options, settings or scene names.
 */
using Korvex.Engine;
using Korvex.Engine.Assets;
using Korvex.Engine.Content;
using Korvex.Engine.Desktop;
using Korvex.Engine.Devices;
using Korvex.Quendel.UI.UiSystem.UiElements;
using Korvex.Vantor.Global.Audio;
using Korvex.Vantor.Startup;
using Korvex.Vantor.System;
using Korvex.Vantor.System.Bootstraps;
using Environment = Korvex.Vantor.System.Environment;

namespace Vantor;

/// <summary>Shared entry point of the three programs: opens the window and runs the game until the player quits.</summary>
internal static class GameProgram
{
    /// <summary>
    /// 5400 frames at most are spent waiting for a picture's scene to load; reaching the limit
    /// makes the exit code 1.
    /// </summary>
    private const int MaxWaitFrames = 30 * 180;
    /// <summary>
    /// Frames in a row without loading that count as finished.
    /// </summary>
    private const int SettleFrames = 45;

    /// <returns>The program's exit code.</returns>
    public static int Run(BuildFlavour flavour, string[] args)
    {
        if (StartOptions.Parse(args, flavour) is not { } options) return 2;
        // Registered as soon as the options exist, because Report needs them to choose between a
        // message window and the console.
        AppDomain.CurrentDomain.UnhandledException += (_, failure) =>
            Report($"The game has to end: {((Exception)failure.ExceptionObject).Message}", options);
        var folders = ProgramFolders.Find(flavour);
        DesktopHost? window = null;
        using var folderLock = Lock(flavour, folders, options, ref window);
        if (folderLock is null)
        {
            // Lock may have opened the window for the disk question, and no using declaration owns
            // it on this path.
            window?.Dispose();
            return 1;
        }

        StartupProfile.Begin(folders);
        // Opened only once the lock is held, so a second start of the game ends before it can
        // touch the log of the running one.
        using var logFile = flavour == BuildFlavour.Release ? new FileLog(folders.InPersistent("game.log"), Console.Error) : null;
        if (logFile is not null) EngineLog.Fallback = logFile;
        if (ReadSettings(folders, options) is not { } settings) return 2;
        // Comes after the settings, so an invalid file ends the program before any local service
        // starts.
        using var backend = options.IsOffline ? null : LocalBackend.Start(flavour, folders);
        var catalogue = ContentCatalogue.Begin(folders.Content); // runs in parallel with opening the window
        // Goes on in the window of the disk question if there was one. From here the using
        // declaration owns it.
        using var desktop = window ?? OpenWindow(flavour, options);
        desktop.Painter.Path = options.RenderPath;
        if (options.RecordsShaders) DesktopHost.RecordDrawStates(folders);
        else if (options.Picture is null) desktop.CompileShadersAhead(folders);
        Installation.Identify(desktop.Device, folders);
        using var networkWatch = settings.HasRemoteBackend && !options.IsOffline ? new NetworkWatch(desktop.Device) : null;
        // The results can be ignored because the parser has already tried each pair on a fresh
        // profile. The overrides are set before the engine is created.
        foreach (var (name, value) in options.Device) desktop.Device.TrySet(name, value);
        // Blocks until the catalogue read that began before the window opened has finished; if it
        // failed, its exception is thrown here.
        var services = new EngineServices(flavour, desktop.Device, folders, new FilePreferences(folders.InPersistent("preferences.json")),
            desktop.Input, desktop.Clipboard, new TextEntries(), EngineLog.Fallback)
        { Catalogue = catalogue.GetAwaiter().GetResult(), Browser = new SystemBrowser() };
        using var engine = new EngineHost(services);
        Environment.IsOfflineMode = options.IsOffline;
        backend?.Connect(settings);
        using var watch = flavour == BuildFlavour.Release ? null : new ContentWatch(engine);
        (StartSettings.Area, StartSettings.Scene, StartSettings.Challenge) = (options.Area, options.Scene, options.Challenge);
        StartSettings.SkipsTutorial = options.Area is not null || options.Challenge is not null;
        StartSettings.DefersLegalDocuments = options.Picture is not null;
        // Only a scene without an area loads standalone. With both, or with no scene, the engine
        // starts normally and the values in StartSettings apply.
        if (options.Scene is null || options.Area is not null) engine.Start();
        else if (!LoadStandalone(options.Scene))
        {
            Console.Error.WriteLine($"There are {string.Join(", ", SceneNames(services.Catalogue))}.");
            return 2;
        }

        if (options.Picture is not null) return TakePicture(desktop, engine, options.Picture);
        desktop.Run(engine);
        return 0;
    }

    private static bool LoadStandalone(string scene)
    {
        StandaloneSound.Start();
        return Scenes.Load(scene, SceneMode.Single) is not null;
    }

    /// <summary>
    /// Used by both Run and Lock, so the window has the same options whichever opens it first.
    /// Graphics checks depend on the flavour alone, not on whether a picture is taken.
    /// </summary>
    private static DesktopHost OpenWindow(BuildFlavour flavour, StartOptions options) => DesktopHost.Open(new DesktopOptions("Vantor")
    {
        FollowsScale = options.Picture is null,
        Icon = Path.Combine(AppContext.BaseDirectory, "Vantor.png"),
        VSync = options.Picture is null,
        HasSound = options.Picture is null,
        ReportsInWindow = options.Picture is null,
        ChecksGraphics = flavour == BuildFlavour.Development,
    });

    /// <summary>A script that takes a picture has nobody to close a window.</summary>
    private static void Report(string error, StartOptions options)
    {
        if (options.Picture is null) MessageWindow.Show("Vantor", error);
        else Console.Error.WriteLine(error);
    }

    /// <summary>Reports an error and returns null when the data folder is in use or cannot be written.</summary>
    /// <param name="window">Opened to ask the player what to do about a full disk; the game then goes on in it.</param>
    private static IDisposable? Lock(BuildFlavour flavour, DataFolders folders, StartOptions options, ref DesktopHost? window)
    {
        // Repeats only when the disk is full and the player chooses to retry; every other outcome
        // returns.
        while (true)
        {
            try
            {
                if (DataFolderLock.TryAcquire(folders) is { } folderLock) return folderLock;
                Report("The game is already running.", options);
                return null;
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                var reason = $"The game cannot start, because it cannot write to its data folder {folders.Persistent}:\n{exception.Message}";
                // A picture run never asks, since the question would wait for a player who is not
                // there.
                if (options.Picture is not null || !SafeFile.IsDiskFull(exception))
                {
                    Report(reason, options);
                    return null;
                }

                Console.Error.WriteLine(reason);
                // Opened at the first failure and kept for further retries. If the player
                // declines, Run disposes it.
                window ??= OpenWindow(flavour, options);
                if (!FullDiskScreen.AskToRetry(window, flavour, folders)) return null;
            }
        }
    }

    /// <summary>Reports an error and returns null when the file is invalid: guessing could send data to the wrong server.</summary>
    private static ServiceSettingsFile? ReadSettings(DataFolders folders, StartOptions options)
    {
        try
        {
            // Only invalid content is handled here; other exceptions leave Run and reach the
            // handler for unhandled ones.
            return ServiceSettingsFile.Read(folders);
        }
        catch (InvalidDataException exception)
        {
            Report(exception.Message, options);
            return null;
        }
    }

    /// <summary>Runs frames without rendering until loading has finished, then saves one screenshot.</summary>
    private static int TakePicture(DesktopHost desktop, EngineHost engine, string file)
    {
        // The first scenes only load the next one, so wait until no more loads are pending.
        var quiet = 0;
        // One loading frame sets the count back to 0: after 44 quiet frames and a busy one,
        // another 45 quiet frames are needed.
        var hasLoaded = desktop.StepUntil(engine, () => (quiet = IsLoading(engine) ? 0 : quiet + 1) >= SettleFrames, MaxWaitFrames);
        try
        {
            // The full path gives a bare name such as shot.png a folder to create. The picture is
            // also saved after a timeout, to show where loading stopped.
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
            File.WriteAllBytes(file, desktop.TakePicture());
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The picture cannot be written: {exception.Message}");
            return 1;
        }

        if (!hasLoaded) Console.Error.WriteLine("Timed out waiting for loading to finish; the screenshot shows the current state.");
        return hasLoaded ? 0 : 1;
    }

    private static IEnumerable<string> SceneNames(ContentCatalogue catalogue) =>
        catalogue.Entries.Where(static entry => entry.Extension == ContentScenes.Extension).Select(static entry => entry.Name).Order();

    /// <summary>The start-up screen stays until the first area has loaded or a popup waits for the player.</summary>
    private static bool IsLoading(EngineHost engine) =>
        engine.Scenes.IsLoading || engine.Assets.IsLoading || ExternalWork.IsPending || (Find.First<LoadingProgressController>() is not null && !IsPopupOpen);

    /// <summary>
    /// An open popup waits for input that a picture run never gets, so without this check the wait
    /// would last until the frame limit.
    /// </summary>
    private static bool IsPopupOpen =>
        SoftResetWarning.TemporaryInstance is { IsShowing: true } || Find.First<StartupController>() is { IsWaitingForPlayer: true };
}
