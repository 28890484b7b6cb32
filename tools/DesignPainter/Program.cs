using Korvex.DesignPainter;
using Korvex.Engine;
using Korvex.Engine.Content;
using Korvex.Engine.Desktop;
using Korvex.Engine.Devices;
using Korvex.Engine.Graphics;
using Nimbral.Common.Caldor;
using SkiaSharp;

// Photographs the designs of the house players that content/balancing/House.yaml names: small towns made of the game's own
// models. Usage: DesignPainter CONTENT [NAME...], where a name such as Harbour03 paints that picture alone.
if (args.Length == 0)
{
    Console.Error.WriteLine("usage: DesignPainter CONTENT [NAME...]");
    return 2;
}

const int Width = 640, Height = 480, Sharpness = 2;
const int LongestWait = 3000, QuietFrames = 3;

var content = Path.GetFullPath(args[0]);
var designs = new CaldorResourceReader().ReadFile(Path.Combine(content, "balancing", "House.yaml")).Data.SelectTokens("Challenges[*].Designs[*]")
    .Select(design => (Name: Path.GetFileNameWithoutExtension((string)design["Picture"]!), Quality: (float)design["Quality"]!))
    .Where(design => args.Length == 1 || args.Contains(design.Name))
    .ToList();

// The scenes live only as long as this program, in a copy of the content.
var workshop = Directory.CreateTempSubdirectory("designs").FullName;
try
{
    foreach (var file in Directory.GetFiles(content, "*", SearchOption.AllDirectories))
    {
        var copy = Path.Combine(workshop, Path.GetRelativePath(content, file));
        Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
        File.Copy(file, copy);
    }

    foreach (var (name, quality) in designs)
    {
        var (theme, seed) = (Theme.All[name[..^2]], int.Parse(name[^2..]));
        File.WriteAllText(Path.Combine(workshop, $"{name}.scene"), SceneText.Of(new Town(theme, quality, seed), theme, seed));
    }

    using var desktop = DesktopHost.Open(new DesktopOptions("Designs") { Width = Width * Sharpness, Height = Height * Sharpness, WaitsForDisplay = false });
    using var engine = new EngineHost(new EngineServices(
        BuildFlavour.Maker, desktop.Device, new DataFolders(workshop, workshop), new MemoryPreferences(), desktop.Input,
        desktop.Clipboard, new TextEntries(), new ConsoleLog()) { Catalogue = ContentCatalogue.Read(workshop) });
    foreach (var (name, _) in designs)
    {
        _ = Scenes.Load(name, SceneMode.Single);
        var quiet = 0;
        desktop.StepUntil(engine, () => (quiet = engine.Scenes.IsLoading ? 0 : quiet + 1) >= QuietFrames, LongestWait);
        using var large = SKBitmap.Decode(desktop.TakePicture());
        using var small = large.Resize(new SKImageInfo(Width, Height), new SKSamplingOptions(SKCubicResampler.Mitchell));
        using var jpeg = small.Encode(SKEncodedImageFormat.Jpeg, 78);
        File.WriteAllBytes(Path.Combine(content, "balancing", "pictures", $"{name}.jpg"), jpeg.ToArray());
        Console.WriteLine($"{name}: {jpeg.Size / 1024} KB");
    }
}
finally
{
    Directory.Delete(workshop, recursive: true);
}

return 0;
