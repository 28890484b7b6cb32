using Korvex.Engine;
using Korvex.GroundMaker;

// Regenerates the terrain tiles and road textures: `dotnet run --project tools/GroundMaker`.
var content = DataFolders.FindContent();
Tiles.Write(Directory.CreateDirectory(Path.Combine(content, "Terrain")).FullName);
RoadAtlases.Write(Directory.CreateDirectory(Path.Combine(content, "Roads")).FullName);
