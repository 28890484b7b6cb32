/*
 * Holds fixed colours and leaf gradients, so that models using the same material match and one
 * edit here recolours them all. The hex strings are converted to Color once, when the class is
 * initialised; only Leaves chooses at run time, by season.
 */
using Korvex.ModelMaker.Meshes;

namespace Korvex.ModelMaker.Workshop;

/// <summary>The colours shared by several models.</summary>
public static class Palette
{
    public static readonly Color Trim = "#FBF4E6", Stone = "#CFC3B0", Wood = "#A9794F", Dark = "#5B4A45", Glass = "#7FA6B5";
    public static readonly Color Brick = "#C98B72", Iron = "#4E6A6E", Gold = "#F3C65B", Rubber = "#4A4648";
    public static readonly Color Planks = "#C79A6B", Earth = "#8A6248", Stalk = "#5E9448";

    /// <summary>Accents: doors, shutters, awnings, boats.</summary>
    public static readonly Color Teal = "#4E8C86", Red = "#D2564A", Amber = "#E2A33C", Blue = "#5C7FA8", Moss = "#7B9A55";

    public static readonly Color Cream = "#FBEBD2", Peach = "#F6D9C3", Butter = "#F4E3A9", Sage = "#DCE6D2", Mist = "#CFE0E4",
        Chalk = "#F8F1E4", Rose = "#F0C9B4", BarnRed = "#BF5B4C";

    public static readonly Color Terracotta = "#C5705A", Apricot = "#D29172", Burgundy = "#B16056", Petrol = "#5F8790",
        Straw = "#D2AC76", Slate = "#7C88A3", Weathered = "#8A7872";

    public static readonly LeafPaint Needles = new("#6FA380", "#2C5F55"), Blossom = new("#F7C6CE", "#DD8C9C"), GoldenLeaves = new("#E4BD69", "#AE7F48");

    /// <summary>
    /// Any season but Autumn gets the green pair, so a new Season value stays green until it has
    /// its own case here.
    /// </summary>
    public static LeafPaint Leaves(Season season) => season == Season.Autumn ? new("#F0B552", "#C4673A") : new("#93B95F", "#41794C");
}
