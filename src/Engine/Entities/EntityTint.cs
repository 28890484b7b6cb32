using Korvex.Engine.Graphics;

namespace Korvex.Engine.Entities;

/// <summary>Mixes a colour over that of an entity's mesh; alpha is the strength.</summary>
public readonly record struct EntityTint(Color Overlay);
