using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Korvex.Vantor.Utilities.Serialization;

/// <summary>
/// JSON contracts for the game's data. Shared, because resolving a contract costs more than serializing with it.
/// </summary>
public class GameDataContracts : DefaultContractResolver
{
    private static readonly VectorJsonConverter _vectors = new();
    private static readonly RotationJsonConverter _rotations = new();

    protected override JsonConverter? ResolveContractConverter(Type objectType)
    {
        if (_vectors.CanConvert(objectType)) return _vectors;
        if (_rotations.CanConvert(objectType)) return _rotations;
        return base.ResolveContractConverter(objectType);
    }
}
