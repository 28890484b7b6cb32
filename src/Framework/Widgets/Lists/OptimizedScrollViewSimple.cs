using Korvex.Engine;
using Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;

namespace Korvex.Vantor.Global.UI.OptimizedScrollView.Debug;

/// <summary>An item without data.</summary>
public readonly record struct TestId;

/// <summary>The smallest possible list, for trying out list settings on the developers' test bench.</summary>
public sealed class OptimizedScrollViewSimple : MultiTemplateOptimizedView<TestId>;

/// <summary>An item view that logs every binding.</summary>
public sealed class OptimizedScrollViewItemDisplaySimple : MultiTemplateListItem<TestId>
{
    public override void OnUiUpdate(TestId item) =>
        EngineLog.Error("We got into the OptimizedScrollViewItemDisplaySimple UpdateUi call with the test id : " + item);
}
