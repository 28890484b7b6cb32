using Korvex.Quendel.DevCon;
using Korvex.Vantor.Core.Bulldozing.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.Core.Bulldozing.Services.BulldozingStrategies;

/// <summary>Removes structures, brushed ones included.</summary>
public sealed class StructureBulldozing(IStructureService structureService) : IBulldozingStrategy
{
    private readonly IStructuresDataReader _structuresDataReader = DataReaders.Cache.Require<IStructuresDataReader>();
    private readonly BulldozingGlobalConfig _config = DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<BulldozingGlobalConfig>();
    private readonly List<StructureColliderCastResult> _hits = [];

    public BulldozingTypes BulldozingType => BulldozingTypes.Structures;

    public bool IsSeen(Vector3 from, Vector3 to) => _structuresDataReader.IsStructureSeen(from, to);

    public bool TryBulldoze(Vector3 from, Vector3 to) =>
        _structuresDataReader.TrySimpleRayCast(from, to, out var hit) && structureService.DestroyStructure(hit.HitStructure);

    public bool TryBulldoze(StructureId id) => structureService.DestroyStructure(id);

    public void TryBulldozeAround(Vector3 position)
    {
        // Destroying a structure may run further overlap queries, which reuse the reader's list.
        _hits.Clear();
        _hits.AddRange(_structuresDataReader.SphereOverlap(position, _config.BulldozingBrushRadius));
        foreach (var hit in _hits) structureService.DestroyStructure(hit.HitStructure);
    }

    [CheatCommand(
        "BulldozeAllStructures", "This cheat will bulldoze all current placed structures.", CheatCategories.BULLDOZE, GameArea.Global)]
    public void BulldozeAll() => structureService.DestroyAllStructures();
}
