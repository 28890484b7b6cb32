using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Korvex.Vantor.Utilities.Serialization;

/// <summary>How the JSON library sees the game's data. Made once: working out a type costs more than writing it.</summary>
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
