using Korvex.GroundMaker;

// Makes the ground's files again: `dotnet run --project tools/GroundMaker`. Change a shape or a colour and look at a scene.
var content = Path.Combine(CheckoutFolder(), "content");
Tiles.Write(Directory.CreateDirectory(Path.Combine(content, "Terrain")).FullName);
RoadPicture.Write(Directory.CreateDirectory(Path.Combine(content, "Roads")).FullName);

static string CheckoutFolder()
{
    for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
    {
        if (File.Exists(Path.Combine(folder.FullName, "Vantor.slnx")))
            return folder.FullName;
    }

    throw new DirectoryNotFoundException("No folder above the program holds Vantor.slnx.");
}
