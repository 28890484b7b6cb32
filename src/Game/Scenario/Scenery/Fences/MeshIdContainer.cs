using Korvex.Engine.Entities;
using Korvex.Quendel.Core.Logging;

namespace Korvex.Utilities.Scenario.Fence;

/// <summary>The mesh ids of one kind of fence piece, one for each level of detail.</summary>
public record struct MeshIdContainer
{
    public const int NoMesh = -1;

    private int _mesh0, _mesh1, _mesh2, _mesh3, _mesh4, _mesh5, _mesh6, _mesh7;

    public int MeshCount { get; set; }

    /// <summary>An index outside 0 to 7 reads 0 and writes nothing.</summary>
    public int this[int level]
    {
        readonly get => level switch
        {
            0 => _mesh0,
            1 => _mesh1,
            2 => _mesh2,
            3 => _mesh3,
            4 => _mesh4,
            5 => _mesh5,
            6 => _mesh6,
            7 => _mesh7,
            _ => 0,
        };
        set
        {
            switch (level)
            {
                case 0: _mesh0 = value; break;
                case 1: _mesh1 = value; break;
                case 2: _mesh2 = value; break;
                case 3: _mesh3 = value; break;
                case 4: _mesh4 = value; break;
                case 5: _mesh5 = value; break;
                case 6: _mesh6 = value; break;
                case 7: _mesh7 = value; break;
            }
        }
    }

    /// <summary>Registers the meshes in the world. The remaining levels get <see cref="NoMesh"/>, because 0 is a valid id.</summary>
    public static MeshIdContainer GetMeshContainer(EntityWorld world, IReadOnlyList<Mesh?> meshes)
    {
        if (meshes.Count > DetailLevels.MaxLevels) QuendelLogger.Instance.Error("More than 8 LODs. Clamping.");
        var ids = world.System<SetMeshMaterialComponentSystem>().GetIndicesForMeshes([.. meshes.Take(DetailLevels.MaxLevels)]);
        var container = new MeshIdContainer { MeshCount = ids.Length };
        for (var level = 0; level < DetailLevels.MaxLevels; level++) container[level] = level < ids.Length ? ids[level] : NoMesh;
        return container;
    }
}
