namespace Korvex.Quendel.DevCon;

/// <summary>Where a cheat command is offered. Distinct from the game's own area enum.</summary>
public enum GameArea
{
    Global = 0,
    Action = 1,
    Meta = 2,
    Worldmap = 3,
    Inventory = 4,
    Mainmenu = 5,
    Shop = 6,
    Gacha = 7,
}
