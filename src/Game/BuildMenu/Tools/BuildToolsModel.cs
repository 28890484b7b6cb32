/*
 * Holds the state that the build tools reader and writer share. ActiveTool starts as None, the
 * enum's zero value, and Initialize fills in only the default selections.
 */
using Korvex.Vantor.Core.ConfigRefs;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.System.Persistence.Model;
using Vantor.Common.Balancing.Model.Brush;
using Vantor.Common.Balancing.Model.Road;

namespace Korvex.Vantor.Core.BuildTools.Data;

/// <summary>The active build tool and each tool's default selection.</summary>
public sealed class BuildToolsModel : ISimpleTransientModel
{
    public BuildToolType ActiveTool { get; set; }

    public ResourceRef<RoadResource> DefaultRoad { get; set; }

    public ResourceRef<BrushResource> DefaultBrush { get; set; }

    public ConfigRef DefaultBulldoze { get; set; }

    public void Initialize()
    {
        // Without a config reader or a tools config, the selections simply keep their initial
        // values.
        if (DataReaders.Cache.Get<IConfigDataReader>()?.GetGlobalConfig<DefaultToolsConfig>() is not { } config) return;
        DefaultBulldoze = config.DefaultBulldoze;
        EngineLog.Info("initialize build tools model");
        DefaultBrush = config.DefaultBrush;
        DefaultRoad = config.DefaultRoad;
    }
}
