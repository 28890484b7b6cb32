/*
 * Turns each selected design into a JPEG in the real content folder. It copies the content to a
 * temporary folder, writes one generated scene per design there with Town and SceneText, then
 * opens a single desktop and engine on the copy and loads the scenes one after another. The scenes
 * have to be written first, because the catalogue handed to the engine is read from the copy at
 * that moment.
 */
using Korvex.DesignPainter;
using Korvex.Engine;
using Korvex.Engine.Content;
using Korvex.Engine.Desktop;
using Korvex.Engine.Devices;
using Nimbral.Common.Caldor;
using SkiaSharp;

// Renders the house players' designs listed in content/balancing/House.yaml: small towns made of the game's own models. Usage:
// DesignPainter CONTENT [NAME...], where a name such as Harbour03 renders only that image.
if (args.Length == 0)
{
    Console.Error.WriteLine("usage: DesignPainter CONTENT [NAME...]");
    return 2;
}

const int Width = 640, Height = 480, Supersampling = 2;
const int MaxWaitFrames = 3000, SettleFrames = 3;

var content = Path.GetFullPath(args[0]);
var designs = new CaldorResourceReader().ReadFile(Path.Combine(content, "balancing", "House.yaml")).Data.SelectTokens("Challenges[*].Designs[*]")
    .Select(design => (Name: Path.GetFileNameWithoutExtension((string)design["Picture"]!), Quality: (float)design["Quality"]!))
    .Where(design => args.Length == 1 || args.Contains(design.Name))
    .ToList();

// The generated scenes go into a temporary copy of the content.
var scratch = Directory.CreateTempSubdirectory("designs").FullName;
try
{
    foreach (var file in Directory.GetFiles(content, "*", SearchOption.AllDirectories))
    {
        var copy = Path.Combine(scratch, Path.GetRelativePath(content, file));
        Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
        File.Copy(file, copy);
    }

    foreach (var (name, quality) in designs)
    {
        // The last two characters are the seed and the rest is the key of the theme: Harbour03
        // gives Harbour and 3. A prefix without a theme or a suffix that is no number throws.
        var (theme, seed) = (Theme.All[name[..^2]], int.Parse(name[^2..]));
        File.WriteAllText(Path.Combine(scratch, $"{name}.scene"), SceneText.Of(new Town(theme, quality, seed), theme, seed));
    }

    using var desktop = DesktopHost.Open(new DesktopOptions("Designs") { Width = Width * Supersampling, Height = Height * Supersampling, WaitsForDisplay = false });
    using var engine = new EngineHost(new EngineServices(
        BuildFlavour.Maker, desktop.Device, new DataFolders(scratch, scratch), new MemoryPreferences(), desktop.Input,
        desktop.Clipboard, new TextEntries(), new ConsoleLog())
    { Catalogue = ContentCatalogue.Read(scratch) });
    foreach (var (name, _) in designs)
    {
        _ = Scenes.Load(name, SceneMode.Single);
        var settled = 0;
        // Counts frames in a row without loading. A frame that still loads sets the count back to
        // 0, so the picture follows 3 quiet frames.
        desktop.StepUntil(engine, () => (settled = engine.Scenes.IsLoading ? 0 : settled + 1) >= SettleFrames, MaxWaitFrames);
        using var large = SKBitmap.Decode(desktop.TakePicture());
        using var small = large.Resize(new SKImageInfo(Width, Height), new SKSamplingOptions(SKCubicResampler.Mitchell));
        using var jpeg = small.Encode(SKEncodedImageFormat.Jpeg, 78);
        File.WriteAllBytes(Path.Combine(content, "balancing", "pictures", $"{name}.jpg"), jpeg.ToArray());
        Console.WriteLine($"{name}: {jpeg.Size / 1024} KB");
    }
}
finally
{
    // The engine and the desktop are declared inside the try block, so they are disposed before
    // their folder goes.
    Directory.Delete(scratch, recursive: true);
}

return 0;
