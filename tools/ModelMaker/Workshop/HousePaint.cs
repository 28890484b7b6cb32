using Korvex.ModelMaker.Meshes;

namespace Korvex.ModelMaker.Workshop;

/// <summary>The three colours that tell one house from its neighbour; the accent covers doors, shutters and awnings.</summary>
public readonly record struct HousePaint(Color Wall, Color Roof, Color Accent);
