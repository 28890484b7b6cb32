using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Structures.InputHandling;

/// <summary>Ends the drag of a structure that the player has let go of.</summary>
public static class StructureDrop
{
    /// <summary>
    /// Builds the structure unless that would happen out of sight: with the pointer outside the window or over a control, and no part of
    /// the land to be seen where the structure would stand.
    /// </summary>
    public static void DropBeingPlacedStructure(this IStructureService service, IStructuresDataReader reader, Vector2 pointer, Camera camera)
    {
        if (reader.BeingPlacedStructureSelected && reader.BeingPlacedStructurePositionValid && !IsOnVisibleLand(pointer))
        {
            var plot = camera.WorldToScreen(reader.BeingPlacedStructurePosition);
            if (!IsOnVisibleLand(new Vector2(plot.X, plot.Y)))
            {
                service.CancelCurrentStructurePlacement();
                return;
            }
        }

        service.TryPlaceBeingPlacedStructure();
    }

    private static bool IsOnVisibleLand(Vector2 pixel) =>
        Rect.FromMinMax(Vector2.Zero, ScreenSizeUtils.ScreenSize).Contains(pixel) && !EventSystem.Current.IsOverUi(pixel);
}
