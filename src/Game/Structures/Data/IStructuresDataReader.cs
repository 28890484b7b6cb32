using System.Numerics;
using Korvex.Vantor.System.Persistence.DataAccess;

namespace Korvex.Vantor.Core.Structures.Data;

/// <summary>Answers every question about the structures on the map.</summary>
public interface IStructuresDataReader : IDataReader
{
    StructureId? GetCurrentHighlightedStructureId();

    /// <summary>An unknown id is an error.</summary>
    StructureData GetStructure(StructureId structureId);

    /// <summary>The first structure on a line between two places of the world.</summary>
    bool TrySimpleRayCast(Vector3 from, Vector3 to, out StructureRaycastResult result);
}
