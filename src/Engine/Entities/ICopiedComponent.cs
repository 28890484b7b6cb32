namespace Korvex.Engine.Entities;

/// <summary>A component that references other entities or owns a list, and therefore needs custom copying.</summary>
public interface ICopiedComponent<out T>
{
    T CopyFor(EntityCopies copies);
}
