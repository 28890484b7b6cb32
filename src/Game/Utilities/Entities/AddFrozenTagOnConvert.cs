using System.Globalization;
using Korvex.Engine;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Utilities;

/// <summary>
/// Marks all entities made from its object, and from the objects below, as standing scenery of one scene. The mark goes to
/// every copy of the entities.
/// </summary>
public sealed class AddFrozenTagOnConvert : Component, IConvertsToEntity
{
    /// <summary>The scene's id: 32 hexadecimal digits.</summary>
    [Authored] private string _guid = "";

    public void UseBuildableAreaGuid() => _guid = Environment.BuildableAreaSceneGuid;

    public void OnConverted(EntityConversion conversion)
    {
        if (!UInt128.TryParse(_guid, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var scene))
        {
            EngineLog.Error($"'{_guid}' is no scene id, so the scenery is not marked.", this);
            return;
        }

        Mark(Owner, new FrozenScenery(scene), conversion);
    }

    private static void Mark(SceneObject source, FrozenScenery mark, EntityConversion conversion)
    {
        foreach (var entity in conversion.EntitiesOf(source)) conversion.World.Set(entity, mark);
        foreach (var child in source.Children) Mark(child, mark, conversion);
    }
}
