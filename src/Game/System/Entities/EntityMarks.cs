namespace Korvex.Vantor.System.Entities;

/// <summary>Marks a hidden entity and stores its original layer.</summary>
public readonly record struct InvisibleComponent(int Layer);

/// <summary>Lets casts tell structures from other entities with colliders.</summary>
public readonly record struct EcsStructureTag;

/// <summary>Stores an entity's original material while it is overridden.</summary>
public sealed class ValidMaterialCacheComponent
{
    public Material? Material { get; set; }
}
