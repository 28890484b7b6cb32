/*
 * Supplies the commands and the helper for the console tests; the methods are found by their
 * CheatCommand attribute and called by reflection, so they can be private, and several return
 * their arguments as text to show what arrived.
 */
using System.Globalization;
using Korvex.Quendel.DevCon;

namespace Korvex.Quendel.Tests.DevCon;

/// <summary>Commands of every kind, and the helper that goes with them.</summary>
public sealed class SampleCheats : ICheatConsoleHelper
{
    /// <summary>
    /// Declaration order differs from the order of the values, which tells the two apart in a list
    /// of choices.
    /// </summary>
    public enum Season
    {
        Winter = 2,
        Spring = 0,
        Summer = 1,
    }

    public bool CheatAreaActive(GameArea cheatArea) => cheatArea != GameArea.Shop;

    /// <summary>
    /// For town and force it maps 20 shown names to the values passed, such as "Town 2" to id2;
    /// other parameters get null.
    /// </summary>
    public IReadOnlyDictionary<string, string>? GetListingsForParameter(string parameterName) =>
        parameterName is "town" or "force" ? Enumerable.Range(0, 20).ToDictionary(static i => $"Town {i}", static i => $"id{i}") : null;

    public List<CheatV2CheatInfo> GetQaPresetCheatCategory() => [];

    [CheatCommand("Give", "Gives something", "Items", GameArea.Global)]
    private static string Give(int amount, bool force = true, Action? callback = null) => $"{amount} {force} {callback is null}";

    [CheatCommand("Travel", "", "World", GameArea.Global)]
    private static string Travel(string town, Season season = Season.Summer) => $"{town} {season}";

    [CheatCommand("Half", "", "", GameArea.Global)]
    private static string Half(float value) => (value / 2).ToString(CultureInfo.InvariantCulture);

    [CheatCommand("Say", "", "", GameArea.Global)]
    private static (bool, string) Say(string text) => (true, text);

    [CheatCommand("Count", "", "Items", GameArea.Global)]
    private static int Count() => 3;

    [CheatCommand("Fail", "", "Shop", GameArea.Shop)]
    private static void Fail() => throw new InvalidOperationException("inner");

    [CheatCommand("Wait", "", "", GameArea.Global)]
    private static void Wait(TimeSpan time)
    {
    }

    /// <summary>
    /// Differs from the terminal's clear only in case, which the scanner treats as a duplicate.
    /// </summary>
    [CheatCommand("CLEAR", "", "", GameArea.Global)]
    private static string Impostor() => "replaced";

    /// <summary>
    /// Needs a registered instance, as it is not static.
    /// </summary>
    [CheatCommand("Ping", "", "", GameArea.Global)]
    private bool Ping() => true;
}
