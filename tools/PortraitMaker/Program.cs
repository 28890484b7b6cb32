using Korvex.Engine;
using Korvex.Engine.Content;
using Korvex.Engine.Desktop;
using Korvex.Engine.Testing;
using Korvex.PortraitMaker;

// usage: PortraitMaker CONTENT
// Takes the picture of every building, in the town's light, for the shelf from which the player takes them. Run it again
// after a model has changed.
const string Prefix = "House_";

var content = Path.GetFullPath(args is [var given] ? given : "content");
var into = Directory.CreateDirectory(Path.Combine(content, "Pictures", "Buildings")).FullName;
using var window = DesktopHost.Open(new DesktopOptions("Portraits") { WaitsForDisplay = false });
using var test = new TestHost(change: s => s with
{
    Device = window.Device, Folders = s.Folders with { Content = content }, Catalogue = ContentCatalogue.Read(content),
});
var studio = new Studio(window, test.Host);
foreach (var entry in EngineHost.Current.Services.Catalogue.Entries.ToArray())
{
    if (!entry.Address.StartsWith(Prefix, StringComparison.Ordinal)) continue;
    if (test.Load<SceneObject>(entry.Address) is not { } model) continue;
    var building = Templates.Instantiate(model);
    building.Transform.Rotation = Rotations.Euler(0, 180, 0);   // the camera looks along +z
    File.WriteAllBytes(Path.Combine(into, $"Building_{entry.Address[Prefix.Length..]}.png"), studio.Take(building));
    EngineObject.DestroyNow(building);
}
