using System.Globalization;
using Korvex.Engine;
using Korvex.Engine.Entities;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Utilities;

/// <summary>
/// Tags all entities converted from this object and its children as static scenery of one scene. Instances of those
/// entities inherit the tag.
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

    /// <summary>Tags an entity and its group, regardless of their source objects' settings.</summary>
    public static void MarkAsBuildableArea(EntityWorld world, Entity root)
    {
        if (!TryRead(Environment.BuildableAreaSceneGuid, null, out var mark)) return;
        foreach (var member in world.Get<LinkedGroup>(root).Members) world.Set(member, mark);
    }

    public void OnConverted(EntityConversion conversion)
    {
        if (TryRead(_guid, this, out var mark)) Mark(Owner, mark, conversion);
    }

    private static bool TryRead(string guid, object? culprit, out FrozenScenery mark)
    {
        var isRead = UInt128.TryParse(guid, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var scene);
        if (!isRead) EngineLog.Error($"'{guid}' is not a valid scene id, so the scenery is not tagged.", culprit);
        mark = new FrozenScenery(scene);
        return isRead;
    }

    private static void Mark(SceneObject source, FrozenScenery mark, EntityConversion conversion)
    {
        foreach (var entity in conversion.EntitiesOf(source)) conversion.World.Set(entity, mark);
        foreach (var child in source.Children) Mark(child, mark, conversion);
    }
}
