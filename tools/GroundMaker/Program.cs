using Korvex.Engine;
using Korvex.GroundMaker;

// Makes the ground's files again: `dotnet run --project tools/GroundMaker`. Change a shape or a colour and look at a scene.
var content = DataFolders.FindContent();
Tiles.Write(Directory.CreateDirectory(Path.Combine(content, "Terrain")).FullName);
RoadAtlases.Write(Directory.CreateDirectory(Path.Combine(content, "Roads")).FullName);
