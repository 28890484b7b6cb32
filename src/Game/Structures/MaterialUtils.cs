using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Global.Configs;

namespace Korvex.Vantor.Utilities.Materials;

/// <summary>Applies the overlay colour that marks invalid placements.</summary>
public static class MaterialUtils
{
    public static readonly int PROPERTY_ID_COLOR_OVERLAY = ShaderNames.Id("_ColorOverlay");

    public static readonly Color Transparent = Color.Clear;

    private static readonly PropertyBlock _materialPropertyBlock = new();
    private static readonly HostValue<StructuresGlobalConfig?> _structuresGlobalConfig = new(static () => null);

    public static StructuresGlobalConfig StructuresGlobalConfig
    {
        get
        {
            if (EngineObject.IsMissing(_structuresGlobalConfig.Value))
                _structuresGlobalConfig.Value = DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<StructuresGlobalConfig>();
            return _structuresGlobalConfig.Value!;
        }
    }

    public static Color GetInvalidColor(CollisionReason reason) => reason switch
    {
        CollisionReason.PlacementContainerCollision => StructuresGlobalConfig.PlacementInvalidContainer,
        CollisionReason.CollideWithBeingPlacedStructure => StructuresGlobalConfig.PlacementInvalidExistingStructure,
        CollisionReason.BrushedStructureUnderneathPlaceStructure or CollisionReason.CollideWithNewRoad =>
            StructuresGlobalConfig.PlacementInvalidOverrideExistingStructure,
        _ => throw new NotSupportedException(reason.ToString()),
    };

    /// <summary>Tints every renderer that uses the material. A null material is ignored.</summary>
    public static void SetStructureMaterialInvalidColor(Material? material, bool value, CollisionReason reason)
    {
        if (!EngineObject.IsMissing(material)) material.Values.SetColor(PROPERTY_ID_COLOR_OVERLAY, value ? GetInvalidColor(reason) : Transparent);
    }

    public static void SetStructureInvalidOverlayColor(Renderer renderer, bool value, CollisionReason reason) =>
        SetOverlayColor(renderer, value ? GetInvalidColor(reason) : Transparent);

    /// <summary>Tints only this renderer and keeps its other property overrides.</summary>
    public static void SetOverlayColor(Renderer renderer, Color color)
    {
        renderer.GetBlock(_materialPropertyBlock);
        _materialPropertyBlock.SetColor(PROPERTY_ID_COLOR_OVERLAY, color);
        renderer.SetBlock(_materialPropertyBlock);
    }
}
