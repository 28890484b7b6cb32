/*
 * Goes through the catalogue's addresses and the lists in ToolIcons, and passes each icon's parts
 * to Render, which assembles them under one subject, has Studio photograph it and writes a PNG
 * into the content's Pictures folder. The window comes first because the test host uses its
 * graphics device, and the studio needs both. The count of written icons decides the exit code: 0
 * if there was at least one, otherwise 2 with a hint.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Content;
using Korvex.Engine.Desktop;
using Korvex.Engine.Testing;
using Korvex.PortraitMaker;

// Renders the build menu's icons with the town's lighting: buildings, nature props, roads, brushes and bulldozers. Run it after
// changing a model. Arguments select icons by prefix.
var content = DataFolders.FindContent();
using var window = DesktopHost.Open(new DesktopOptions("Portraits") { VSync = false, HasSound = false });
// Declared after the window, so it is disposed before the device it draws with.
using var test = new TestHost(change: s => s with
{
    Device = window.Device,
    Folders = s.Folders with { Content = content },
    Catalogue = ContentCatalogue.Read(content),
});
var rendered = 0;
var studio = new Studio(window, test.Host);
var addresses = EngineHost.Current.Services.Catalogue.Entries.Select(static entry => entry.Address).ToHashSet();
foreach (var address in addresses)
{
    // Buildings face +z and the camera looks along +z.
    if (address.Split('_', 2) is ["House", var house]) Render("Buildings", $"Building_{house}", [new(address, 0, 0, 1, 180 - Studio.Yaw)]);
    // The portrait of a house leaves its garden out, so that the house fills the tile. Small structures are shown whole.
    if (address.Split('_', 2) is ["Plot", var plot] && addresses.Contains($"Structure_{plot}") && !addresses.Contains($"House_{plot}"))
        Render("Buildings", $"Building_{plot}", [new(address, 0, 0, 1, 180 - Studio.Yaw)]);
    // Matches exactly three pieces: Prop_Oak1_Config gives Icon_Prop_Oak1, showing Tree_Oak1 if
    // the catalogue has it and Plant_Oak1 otherwise.
    if (address.Split('_') is ["Prop", var prop, "Config"])
        Render("Props", $"Icon_Prop_{prop}", [new(addresses.Contains($"Tree_{prop}") ? $"Tree_{prop}" : $"Plant_{prop}", 0, 0)]);
}

foreach (var (name, parts) in ToolIcons.Tools) Render("Tools", name, parts);
foreach (var (name, parts) in ToolIcons.Roads) Render("Tools", name, parts, Studio.GroundPitch);
if (rendered > 0) return 0;

// Without arguments the tool icons are rendered, so args has at least one entry here. Only the
// first one selects the hint.
Console.Error.WriteLine($"No icon starts with '{string.Join("' or '", args)}'. " + (args[0].Split('_', 2) is ["Building", var building]
    ? $"A building's icon needs the model House_{building}, or Plot_{building} and its Structure_{building}. ModelMaker makes the models."
    : "Icon_Prop_NAME needs a Prop_NAME_Config; the icons of roads, brushes and bulldozers are listed in tools/PortraitMaker/ToolIcons.cs."));
return 2;

void Render(string folder, string name, IconPart[] parts, float pitch = Studio.Pitch)
{
    // Compares the icon's name, not the model's address, and is case-sensitive. No arguments means
    // all icons.
    if (args.Length > 0 && !args.Any(prefix => name.StartsWith(prefix, StringComparison.Ordinal))) return;
    var subject = new SceneObject(name);
    // Turning the subject with the camera makes a part's X point right in the image and Z away. A
    // house's yaw of 180 - (-34) = 214 thus ends up as 180, facing -z.
    subject.Transform.Rotation = Rotations.Euler(0, Studio.Yaw, 0);
    foreach (var part in parts)
    {
        var model = test.Load<SceneObject>(part.Model) ?? throw new InvalidDataException($"{name}: there is no model '{part.Model}'.");
        var placed = Templates.Instantiate(model, subject).Transform;
        placed.LocalPosition = new Vector3(part.X, 0, part.Z);
        placed.LocalRotation = Rotations.Euler(0, part.Yaw, 0);
        placed.LocalScale = new Vector3(part.Scale);
    }

    var into = Directory.CreateDirectory(Path.Combine(content, "Pictures", folder)).FullName;
    File.WriteAllBytes(Path.Combine(into, name + ".png"), studio.Take(subject, pitch));
    // Must be gone before the next icon, which is drawn in the same scene.
    EngineObject.DestroyNow(subject);
    Console.WriteLine($"{folder}/{name}.png");
    rendered++;
}
