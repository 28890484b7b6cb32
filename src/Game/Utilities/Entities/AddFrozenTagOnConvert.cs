using System.Globalization;
using Korvex.Engine.Entities;
using Korvex.Vantor.System.Entities;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Utilities;

/// <summary>
/// Schedules all entities converted from this object and its children to become static scenery of one scene. Copies of
/// those entities inherit the mark.
/// </summary>
public sealed class AddFrozenTagOnConvert : Component, IConvertsToEntity
{
    /// <summary>The scene's id: 32 hexadecimal digits.</summary>
    [Authored] private string _guid = "";

    /// <summary>Assigns a new scene id. Does nothing outside the maker program.</summary>
    public void GenerateGuid()
    {
        if (Environment.IsMakerBuild) _guid = Guid.NewGuid().ToString("N");
    }

    public void UseBuildableAreaGuid() => _guid = Environment.BuildableAreaSceneGuid;

    public void OnConverted(EntityConversion conversion)
    {
        if (!UInt128.TryParse(_guid, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var scene))
        {
            EngineLog.Error($"'{_guid}' is not a valid scene id, so the scenery is not tagged.", this);
            return;
        }

        conversion.World.System<FreezeSystem>();
        Mark(Owner, new ScheduledToFreeze(scene), conversion);
    }

    private static void Mark(SceneObject source, ScheduledToFreeze mark, EntityConversion conversion)
    {
        foreach (var entity in conversion.EntitiesOf(source)) conversion.World.Set(entity, mark);
        foreach (var child in source.Children) Mark(child, mark, conversion);
    }
}
