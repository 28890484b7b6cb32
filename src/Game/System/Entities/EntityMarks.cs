using Korvex.Engine;
using Korvex.Engine.Graphics;

namespace Korvex.Vantor.System.Entities;

/// <summary>The entity is hidden; it was drawn on this layer before.</summary>
public readonly record struct InvisibleComponent(int Layer);

/// <summary>Marks the entities of structures.</summary>
public readonly record struct EcsStructureTag;

/// <summary>Keeps the material of an entity while it is shown in another one.</summary>
public sealed class ValidMaterialCacheComponent
{
    public Material? Material { get; set; }
}
