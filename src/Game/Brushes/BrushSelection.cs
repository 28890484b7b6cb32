/*
 * Switches between the nature and the structure brush by keeping the active flag and the selected
 * resource of both services in step. Callers clear both, then select one, and the type of the
 * config decides which service is used.
 */
using Korvex.Vantor.Core.Brushing.NatureBrush.Config;
using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Core.Brushing.Shared.Config;
using Korvex.Vantor.Core.Brushing.StructureBrush.Config;
using Korvex.Vantor.Core.Brushing.StructureBrush.Services;
using Vantor.Common.Balancing.Model.Brush;

namespace Korvex.Vantor.Core.Brushing.Shared;

/// <summary>Passes a brush to whichever of the two brush services its config belongs to.</summary>
public static class BrushSelection
{
    /// <summary>
    /// Resets both services, because Select touches only one. A nature brush left active and
    /// selected would take touches meant for a structure brush, as the input router checks it
    /// first.
    /// </summary>
    public static void Clear(INatureBrushService natureBrushService, IStructureBrushService structureBrushService)
    {
        natureBrushService.SetNatureBrushActive(false);
        natureBrushService.SetSelectedBrushResource(default);
        structureBrushService.SetStructureBrushActive(false);
        structureBrushService.SetActiveBrush(default);
    }

    /// <summary>Call <see cref="Clear"/> first. A missing config selects nothing.</summary>
    public static void Select(
        ResourceRef<BrushResource> brush, BrushConfigBase? config, INatureBrushService natureBrushService, IStructureBrushService structureBrushService)
    {
        // Null matches neither case, so after Clear both brushes simply stay off.
        switch (config)
        {
            case NatureBrushConfig:
                natureBrushService.SetNatureBrushActive(true);
                natureBrushService.SetSelectedBrushResource(brush);
                break;
            case StructureBrushConfig:
                structureBrushService.SetStructureBrushActive(true);
                structureBrushService.SetActiveBrush(brush);
                break;
        }
    }
}
