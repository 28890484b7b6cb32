namespace Korvex.Engine.Entities;

/// <summary>A component that names other entities or owns a list: its copy must not share them with the original.</summary>
public interface ICopiedComponent<out T>
{
    T CopyFor(EntityCopies copies);
}
