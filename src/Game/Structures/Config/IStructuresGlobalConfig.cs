namespace Korvex.Vantor.Core.Structures.Config;

/// <summary>The size of the ground's tiles.</summary>
public interface IStructuresGlobalConfig
{
    int TileSizeInMetres { get; }
}
