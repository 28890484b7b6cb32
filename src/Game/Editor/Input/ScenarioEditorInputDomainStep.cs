using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Core.Brushing.StructureBrush.Services;
using Korvex.Vantor.Core.Bulldozing.Services;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.Roads.InputHandling;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Global.ViewReference;
using Korvex.Vantor.ScenarioEditor.UI.BuildTools.InputHandling;
using Korvex.Vantor.System.Startup;
using Korvex.Vantor.System.Startup.ScenarioSteps;

namespace Korvex.Vantor.ScenarioEditor.Startup;

/// <summary>Gives each of the editor's five tools its input route.</summary>
public sealed class ScenarioEditorInputDomainStep(LoadingStepInitParams initParams) : CoreInputDomainStep(initParams)
{
    protected override List<IInputListener> GetInputListeners(ServiceLocator serviceLocator)
    {
        var views = GlobalServices.Require<IViewReferenceContainer>();
        var natureBrush = serviceLocator.Require<INatureBrushService>();
        return
        [
            new ScenarioEditorRoadInputRouter(RoadToolDependencies.From(serviceLocator)),
            new ScenarioEditorStructurePlacementInputRouter(
                serviceLocator.Require<IStructureService>(), DataReaders.Cache.Require<IStructuresDataReader>(), views),
            new ScenarioEditorBrushInputRouter(natureBrush, serviceLocator.Require<IStructureBrushService>(), views),
            new ScenarioEditorNatureBrushInputListener(natureBrush, views),
            new ScenarioEditorBulldozeInputRouter(serviceLocator.Require<IBulldozingService>(), views),
        ];
    }
}
