/*
 * Collects the stack entries of the cameras that a subclass supplies, keeps those whose area maps
 * to the step's scope, groups them by name and links each group. Subclasses choose the cameras;
 * filtering, order and linking happen here. A faulty group is logged and skipped, and the step
 * still succeeds.
 */
using Korvex.Library.Component.TaskDependency;
using Korvex.Vantor.Global.CameraStack;
using Korvex.Vantor.System.Services;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Builds an area's camera stacks from the cameras' stack entries: one base camera with overlays on top.</summary>
public abstract class SetupCameraStackStep(IReadOnlyList<TaskID> prerequisites, LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.CameraStack, prerequisites, initParams)
{
    protected abstract IEnumerable<CameraStackInfo> GetCameraStackComponents();

    protected virtual bool Includes(CameraStackEntry entry) => VantorServiceScope.GetServiceScope(entry.GameArea) == Scope;

    protected override void RunLogicInternal()
    {
        var entries = new List<(CameraStackEntry Entry, CameraStackInfo Owner)>();
        var known = new HashSet<CameraStackEntry>();
        foreach (var component in GetCameraStackComponents())
        {
            if (component.StackInfos.Length == 0)
                Logger.Warn("CameraStackInfo doesn't have any entry on it {0}", component.Owner.Name);
            foreach (var entry in component.StackInfos)
            {
                // Checked before the scope filter, so duplicates of other areas are reported too.
                // A duplicate is only logged and still goes on to the filter.
                if (!known.Add(entry)) Logger.Error("Two cameras have the same stack entry {0}; the second is {1}", entry, component.Owner.Name);
                if (Includes(entry)) entries.Add((entry, component));
            }
        }

        foreach (var stack in entries.GroupBy(static entry => entry.Entry.StackName))
            Compose(stack.Key, [.. stack.OrderBy(static entry => entry.Entry.StackSorting)]);
        OnSuccess();
    }

    private void Compose(string name, List<(CameraStackEntry Entry, CameraStackInfo Owner)> stack)
    {
        // Base is 0, the lowest value, so after sorting a base camera can only be first. A group
        // of Overlay1 and Overlay2 starts with 1 and is skipped.
        if (stack[0].Entry.StackSorting != StackSorting.Base)
        {
            Logger.Error("Camera stack group {0} doesn't have a base camera. Skipping this group", name);
            return;
        }

        var cameras = stack.ConvertAll(static entry => entry.Owner.GetComponent<Camera>()!);
        cameras[0].RenderKind = CameraKind.Base;
        // Emptied first, so that running the step again does not list an overlay twice.
        cameras[0].Overlays.Clear();
        foreach (var overlay in cameras.Skip(1))
        {
            overlay.RenderKind = CameraKind.Overlay;
            cameras[0].Overlays.Add(overlay);
        }
    }
}
