/*
 * Turns the name of a challenge into a JPEG in the content folder, in two stages that share only a
 * temporary data folder. BuildTown plays the example design on a test board and saves it there;
 * Photograph then starts the local services and the real game on the same folder, waits until the
 * saved town is shown, and returns the window's picture. The main part crops, shrinks and stores
 * it. The exit code is 2 for wrong usage or a display that is too small, and 0 on success.
 */
using System.Numerics;
using Korvex.ChallengePainter;
using Korvex.Engine;
using Korvex.Engine.Content;
using Korvex.Engine.Desktop;
using Korvex.Engine.Desktop.Rendering;
using Korvex.Engine.Devices;
using Korvex.Engine.Ui;
using Korvex.HousePlayer;
using Korvex.Library.Component.ServiceLocator;
using Korvex.LocalServices;
using Korvex.Testing.Game;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.ViewReference;
using Korvex.Vantor.Startup;
using Korvex.Vantor.System;
using Korvex.Vantor.System.Bootstraps;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using SkiaSharp;
using Environment = Korvex.Vantor.System.Environment;

// Renders the picture that presents a challenge in the menu: its land with an example town on it.
if (args is not [var name])
{
    Console.Error.WriteLine("usage: ChallengePainter CHALLENGE");
    return 2;
}

// Drawn at 2400 x 1800 and reduced to 1200 x 900, which smooths edges and leaves spare pixels for
// the crop.
const int Width = 1200, Height = 900, Supersampling = 2;
const int MaxWaitFrames = 6000, SettleFrames = 60;
const float FieldOfView = 33;

using var desktop = DesktopHost.Open(
    new DesktopOptions("Challenge") { Width = Width * Supersampling, Height = Height * Supersampling, VSync = false, HasSound = false });
// The window can turn out smaller than requested, so the real size is checked before the slow work
// begins.
if (desktop.Device.ScreenSize != new Vector2(Width, Height) * Supersampling)
{
    Console.Error.WriteLine(
        $"The display is smaller than {Width * Supersampling} x {Height * Supersampling}, which would distort the picture. " +
        $"Start this tool with xvfb-run -a -s \"-screen 0 {Width * Supersampling}x{Height * Supersampling}x24\".");
    return 2;
}

var content = DataFolders.FindContent();
var data = Directory.CreateTempSubdirectory("challenge-").FullName;
try
{
    // Must come first, as the game in Photograph loads the design that this saves.
    BuildTown();
    using var large = SKBitmap.Decode(Photograph());
    using var framed = new SKBitmap();
    // The subset shares its pixels with the large bitmap, which must therefore live until the
    // resize is done. The frame keeps the picture's 4:3 shape, so resizing does not stretch it.
    large.ExtractSubset(framed, Framing.Around(large));
    using var small = framed.Resize(new SKImageInfo(Width, Height), new SKSamplingOptions(SKCubicResampler.Mitchell));
    using var jpeg = small.Encode(SKEncodedImageFormat.Jpeg, 86);
    File.WriteAllBytes(Path.Combine(content, "Pictures", "Challenges", $"Picture_{name}.jpg"), jpeg.ToArray());
    Console.WriteLine($"{name}: {jpeg.Size / 1024} KB");
}
finally
{
    // Runs after failures too, and by then the log and the backend that use the folder have been
    // closed.
    Directory.Delete(data, recursive: true);
}

return 0;

void BuildTown()
{
    using var board = new TestBoard(name, new PlayedGame(data: data, startTime: DateTimeOffset.UtcNow));
    var town = new Town(board, DesignOrder.Example(name, content));
    town.Build();

    // Loading a design drops most of the structures that the player does not own.
    foreach (var (kind, count) in town.Builder.Placed.CountBy(static placed => placed.Kind))
        board.Host.Await(board.Service<IInventoryService>().ChangeQuantity(count, ResourceRef<ItemResource>.Of(BoardBrushing.Kind(kind).Guid)));
    // Saves only after the stock has been raised by the number placed of each kind; saved earlier,
    // the design would lose structures on loading.
    board.Service<IChallengeSaveGameService>().PersistCurrentChallengeData();
}

// Waits for the backend without `await`, after which another thread would go on that cannot draw into the window.
byte[] Photograph()
{
    var folders = new DataFolders(data, content);
    var options = new LocalServicesOptions(folders.InPersistent("services"), content, true, TimeProvider.System);
    var backend = LocalServicesHost.StartAsync(options).GetAwaiter().GetResult();
    try
    {
        return Render(folders, backend);
    }
    finally
    {
        // Stops the services even if rendering fails, before the data folder is deleted.
        backend.DisposeAsync().AsTask().GetAwaiter().GetResult();
    }
}

byte[] Render(DataFolders folders, LocalServicesHost backend)
{
    desktop.Painter.Path = RenderPath.Direct;
    Installation.Identify(desktop.Device, folders);
    using var log = new FileLog(folders.InPersistent("game.log"), Console.Error);
    using var engine = new EngineHost(new EngineServices(
        BuildFlavour.Development, desktop.Device, folders, new FilePreferences(folders.InPersistent("preferences.json")), desktop.Input,
        desktop.Clipboard, new TextEntries(), log)
    { Catalogue = ContentCatalogue.Read(content) });
    // The service settings, the challenge and the skipped tutorial are set before Start, so that
    // the game finds them when it boots.
    Environment.UseServices(Task.FromResult(ServiceSettings.From(backend.Settings.Values)));
    StartSettings.Challenge = name;
    StartSettings.SkipsTutorial = true;
    engine.Start();

    var settled = 0;
    // Counts loaded frames in a row. One unloaded frame resets the count to 0, so a short pause
    // between two loading steps does not pass for the end.
    if (!desktop.StepUntil(engine, () => (settled = IsLoaded() ? settled + 1 : 0) >= SettleFrames, MaxWaitFrames))
        throw new TimeoutException("The challenge did not load.");

    // Hides the interface, including canvases that outlive a scene, so that only the land is in
    // the picture.
    foreach (var canvas in Find.All<Canvas>(includePersistent: true)) canvas.Owner.SetActive(false);
    var camera = GlobalServices.Require<IViewReferenceContainer>().DioramaCamera ?? throw new InvalidOperationException("The scenario has no diorama camera.");
    // Without a target the camera draws into the window, from which the picture is taken.
    camera.Target = null;
    camera.Enabled = true;
    camera.FieldOfView = FieldOfView;
    // Steps one more frame, because the changes to canvases and camera show only once a frame has
    // been drawn.
    desktop.StepUntil(engine, static () => true, 1);
    return desktop.TakePicture();

    bool IsLoaded() => Find.Named("Scenario_DioramaView") is not null && Find.First<LoadingProgressController>() is null && !engine.Scenes.IsLoading;
}
