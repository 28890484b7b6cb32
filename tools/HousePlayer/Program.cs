using System.Diagnostics;
using Korvex.Engine;
using Korvex.Engine.Desktop;
using Korvex.HousePlayer;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Cameras.Services;
using Korvex.Vantor.Core.Submissions;
using Korvex.Vantor.Global.ViewReference;
using SkiaSharp;

// Plays the house players' designs of content/balancing/House.yaml in the real game and captures them as a submission does.
// Usage: HousePlayer [PREFIX...], where Harbour selects a challenge and Harbour03 one design.
const int JpegQuality = 70;

var balancing = Path.Combine(DataFolders.FindContent(), "balancing");
var orders = DesignOrder.ReadAll(Path.Combine(balancing, "House.yaml"))
    .Where(order => args.Length == 0 || args.Any(prefix => order.Picture.StartsWith(prefix, StringComparison.Ordinal)))
    .ToList();
if (orders.Count == 0)
{
    Console.Error.WriteLine("No design matches. Usage: HousePlayer [PREFIX...]");
    return 2;
}

using var desktop = DesktopHost.Open(new DesktopOptions("House player") { Width = 320, Height = 240, VSync = false, HasSound = false });
desktop.Draws = false;
var failures = 0;
foreach (var order in orders)
{
    var clock = Stopwatch.StartNew();
    using var board = new TestBoard(order.Challenge);
    var town = new Town(board, order);
    town.Build();
    if (town.Faults().ToList() is [_, ..] faults)
    {
        Console.Error.WriteLine($"{order.Picture} was not written: {string.Join("; ", faults)}");
        failures++;
        continue;
    }

    // Players submit from this view, which hides the flags around the building area. One frame of the window gives the headless game its
    // renderer.
    board.Service<ICameraService>().SetViewMode(CameraViewMode.Diorama, isChangeSmooth: false);
    desktop.Step(board.Host.Host);
    using var picture = SKBitmap.Decode(DesignScreenshot.Take(GlobalServices.Require<IViewReferenceContainer>()));
    using var jpeg = picture.Encode(SKEncodedImageFormat.Jpeg, JpegQuality);
    File.WriteAllBytes(Path.Combine(balancing, "pictures", order.Picture), jpeg.ToArray());
    Console.WriteLine($"{order.Picture}: {town.Summary}, {jpeg.Size / 1024} KB, {clock.Elapsed.TotalSeconds:0} s");
}

return failures == 0 ? 0 : 1;
