using Korvex.ModelMaker.Meshes;

namespace Korvex.ModelMaker.Workshop;

/// <summary>A house's three colours; the accent is used for doors, shutters and awnings.</summary>
public readonly record struct HousePaint(Color Wall, Color Roof, Color Accent);
