/*
 * Makes sure that a new CoreDataModel comes with a valid default road and brush and without road
 * points, and that no exception is logged on the way.
 */
using Korvex.Engine;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.System.Persistence.DataAccess;

namespace Korvex.Vantor.Tests.Saving;

public sealed class FirstDesignTests
{
    [Fact]
    public void A_new_design_starts_with_the_default_tools()
    {
        using var test = TestHost.OfGame();
        // The default tools depend on the configuration, so a reader must be in the shared cache
        // before the model is created. One that is already registered is kept.
        if (!DataReaders.Cache.Contains<IConfigDataReader>()) DataReaders.Cache.Add<IConfigDataReader>(new ConfigDataReader());

        var design = new CoreDataModel();

        var tools = design.BuildToolsModel.TransientModel;
        Assert.True(tools.DefaultRoad.IsValid());
        Assert.True(tools.DefaultBrush.IsValid());
        Assert.Empty(design.MapData.PersistentModel.RoadsPersistentModel.Graphs[RoadGraphViewType.Default].Points);
        Assert.DoesNotContain(test.Log.Lines, static line => line.Kind is LogKind.Exception);
    }
}
