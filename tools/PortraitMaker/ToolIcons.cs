/*
 * Lists the models that make up each icon which is not derived from a catalogue entry. The program
 * passes every dictionary entry to Render, where the key becomes the PNG's name and is what the
 * command line's prefixes are compared with. A model that cannot be loaded stops the run with an
 * exception.
 */
namespace Korvex.PortraitMaker;

/// <summary>One model in an icon. X points right in the image, Z away from the viewer.</summary>
internal readonly record struct IconPart(string Model, float X, float Z, float Scale = 1, float Yaw = 0);

/// <summary>What the icons of the roads, brushes and bulldozers show.</summary>
internal static class ToolIcons
{
    /// <summary>
    /// The yaw of -45 sets the pieces diagonally to the image's axes. These icons are taken from
    /// the steeper GroundPitch.
    /// </summary>
    public static IReadOnlyDictionary<string, IconPart[]> Roads { get; } = new Dictionary<string, IconPart[]>
    {
        ["Icon_Road_Street"] = [new("Tool_StreetPiece", 0, 0, 1, -45)],
        ["Icon_Road_Lane"] = [new("Tool_LanePiece", 0, 0, 1, -45)],
        ["Icon_Road_Footpath"] = [new("Tool_FootpathPiece", 0, 0, 1, -45)],
    };

    /// <summary>
    /// The camera fits all parts of an icon together, so spacing and relative scale matter, and a
    /// part placed far out makes the rest smaller. Parts with a larger Z stand further back. The
    /// two fence sections lie on one line: 0.94 and 0.34 are the cosine and sine of their yaw of
    /// 20, so all three numbers must change together.
    /// </summary>
    public static IReadOnlyDictionary<string, IconPart[]> Tools { get; } = new Dictionary<string, IconPart[]>
    {
        ["Icon_Brush_Trees"] = [new("Tree_Linden1", 0.3f, 3), new("Tree_Oak1", -2.6f, -0.5f, 0.8f), new("Tree_GoldenElm", 3, -1.5f, 0.7f)],
        ["Icon_Brush_Firs"] = [new("Tree_Fir2", 0.3f, 2), new("Tree_Fir1", -2.9f, -0.5f, 0.8f), new("Tree_YoungFir", 2.8f, -1.8f)],
        ["Icon_Brush_Blossom"] =
            [new("Tree_Cherry1", -1.2f, 1.5f), new("Tree_Cherry2", 2.3f, -1.5f, 0.72f), new("Plant_BlossomBush", -2, -2.5f, 0.8f)],
        ["Icon_Brush_Orchard"] = [new("Tree_Apple1", -1.2f, 1.5f), new("Tree_Apple2", 1.8f, -1.5f, 0.8f)],
        ["Icon_Brush_Bushes"] =
            [new("Plant_Bush3", 0, 1.8f, 1.3f), new("Plant_Bush1", -1, -0.8f, 0.85f), new("Plant_BlossomBush", 1.1f, -1, 0.8f)],
        ["Icon_Brush_Flowers"] =
            [new("Plant_LupinsBlue", 0, 1.4f, 1.25f), new("Plant_CushionRed", -0.8f, -0.3f, 0.9f), new("Plant_CushionYellow", 0.8f, -0.7f, 0.85f)],
        ["Icon_Brush_Rocks"] =
            [new("Plant_Bush3", 0.2f, 3, 1.15f), new("Plant_Boulder1", -0.2f, 0.8f, 1.2f), new("Plant_Rocks1", 0.8f, -0.8f), new("Plant_Mushrooms", -1.1f, -1, 1.3f)],
        ["Icon_Brush_Fence"] =
            [
                new("Fence_PicketSection", -0.94f, 0.34f, 1, 20), new("Fence_PicketSection", 0.94f, -0.34f, 1, 20),
                new("Plant_Bush3", -0.6f, 1.9f, 1.1f), new("Plant_Bush1", 1.3f, 0.9f, 0.8f),
            ],
        ["Icon_Bulldozer_Structures"] = [new("House_Cottage", 2, 4, 0.75f, 214), Bulldozer(-1.8f, -3)],
        ["Icon_Bulldozer_Roads"] = [new("Tool_RoadSample", 1.6f, 3.6f, 1.1f, 25), Bulldozer(-1.8f, -3)],
        ["Icon_Bulldozer_Nature"] = [new("Tree_Oak1", 2.4f, 2, 0.75f), new("Tree_YoungFir", -0.8f, 4), Bulldozer(-1.8f, -3)],
        ["Icon_Bulldozer_Everything"] = [Bulldozer(0, 0)],
    };

    /// <summary>
    /// One fixed yaw shows the bulldozer from the same side in each icon; only its place differs.
    /// </summary>
    private static IconPart Bulldozer(float x, float z) => new("Tool_Bulldozer", x, z, 1, 118);
}
