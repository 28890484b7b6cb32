using System.Numerics;
using System.Reflection;
using Korvex.Engine;
using Korvex.Engine.Assets;
using Korvex.Engine.Graphics;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Core.Brushing.NatureBrush.Config;
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Core.Brushing.StructureBrush.Config;
using Korvex.Vantor.Core.Brushing.StructureBrush.Services;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.Bulldozing.Config;
using Korvex.Vantor.Core.Bulldozing.Services;
using Korvex.Vantor.Core.ConfigRefs;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Scenario.Config;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Core.Structures.Snapping.Config;
using Korvex.Vantor.Global.Configs;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Brush;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Testing.Game;

/// <summary>Brushes, bulldozers and tuning values for tests and benchmarks on a <see cref="TestBoard"/>.</summary>
public static class BoardBrushing
{
    private const BindingFlags Fields = BindingFlags.Instance | BindingFlags.NonPublic;

    public static IReadOnlyCollection<NaturePropData> Props => TestBoard.Reader<NatureBrushDataReader>().GetAllNatureProps();

    public static T Config<T>()
        where T : DataAsset =>
        TestBoard.Reader<IConfigDataReader>().GetGlobalConfig<T>();

    /// <summary>Overwrites an authored field of a loaded asset.</summary>
    public static void Tune<T>(T asset, string field, object value) => typeof(T).GetField(field, Fields)!.SetValue(asset, value);

    /// <summary>Replaces the numbers of a global config by the defaults of its class.</summary>
    public static void UseDefaults<T>()
        where T : DataAsset, new()
    {
        var defaults = new T();
        foreach (var field in typeof(T).GetFields(Fields).Where(static field => field.FieldType.IsValueType))
            field.SetValue(Config<T>(), field.GetValue(defaults));
    }

    /// <summary>
    /// Replaces the global tuning of structures, dragging, brushes, bulldozer and area grid by the classes' defaults (tiles of 8 m), and
    /// enters the area again so that everything is built with them. The structure brush keeps its snapping. Call it on an empty board.
    /// </summary>
    public static TestBoard WithDefaultStructureTuning(this TestBoard board)
    {
        UseDefaults<StructuresGlobalConfig>();
        UseDefaults<StructureSnappingGlobalConfig>();
        UseDefaults<NatureBrushGlobalConfig>();
        UseDefaults<StructureBrushGlobalConfig>();
        UseDefaults<BulldozingGlobalConfig>();
        UseDefaults<AreaFlagsGlobalConfig>();
        board.ReloadArea();
        return board;
    }

    public static ResourceRef<BrushResource> Brush(string name) =>
        ResourceRef<BrushResource>.Of(Balancing.GetAll<BrushResource>().Single(brush => brush.Name == $"Brush_{name}"));

    public static ResourceRef<StructureResource> Kind(string name) =>
        ResourceRef<StructureResource>.Of(Balancing.GetAll<StructureResource>().SingleOrDefault(kind => kind.Name == $"Structure_{name}")
            ?? throw new InvalidOperationException($"The balancing has no building 'Structure_{name}'."));

    public static string AssetId(string address) => EngineHost.Current.Services.Catalogue.Find(address)[0].Id;

    /// <summary>Creates a structure without snapping or validation.</summary>
    public static StructureId Put(
        this TestBoard board, string kind, float x, float z, float yaw = 0, StructureType type = StructureType.PurchasedStructure,
        PlacementSource layer = PlacementSource.UserSpace) =>
        board.Service<IStructureService>().CreateStructure(Kind(kind), new Vector3(x, 0, z), Rotations.Euler(0, yaw, 0), type, layer).Id;

    public static void SelectNatureBrush(this TestBoard board, string name)
    {
        board.SelectTool(BuildToolType.Brushes);
        board.Service<INatureBrushService>().SetSelectedBrushResource(Brush(name));
        board.Service<INatureBrushService>().SetNatureBrushActive(true);
    }

    public static void SelectStructureBrush(this TestBoard board, string name)
    {
        board.SelectTool(BuildToolType.Brushes);
        board.Service<IStructureBrushService>().SetActiveBrush(Brush(name));
        board.Service<IStructureBrushService>().SetStructureBrushActive(true);
        board.Host.Run(5);
    }

    /// <summary>Does not wait for the bulldozer's config.</summary>
    public static void SelectBulldozer(this TestBoard board, string name)
    {
        board.SelectTool(BuildToolType.Bulldozing);
        board.Service<IBulldozingService>().SetActiveBulldozer(new ConfigRef(AssetId($"Bulldozer_{name}")));
    }

    /// <summary>Moves the pressed pointer to and fro by half a metre around a position.</summary>
    public static void Scrub(this TestBoard board, Vector2 ground, int frames)
    {
        for (var i = 0; i < frames; i++) board.MoveTo(ground + new Vector2(i % 2 == 0 ? 0.5f : 0, 0));
    }

    /// <summary>One stroke of a nature brush that stays at a position.</summary>
    public static void Paint(this TestBoard board, string brush, Vector2 ground, int frames = 100)
    {
        board.SelectNatureBrush(brush);
        board.Press(ground);
        board.Scrub(ground, frames);
        board.Release();
        board.Host.Run(3);
    }

    /// <summary>The brush disc that is showing, if any.</summary>
    public static SceneObject? VisibleDisc() => Find.All<MeshRenderer>()
        .Select(static renderer => renderer.Owner.Parent)
        .SingleOrDefault(static root => root is { IsActiveInHierarchy: true } && root.Name.StartsWith("BrushOverlay", StringComparison.Ordinal));
}
