/*
 * Lets a developer list, add, delete and recalculate area outlines from the console, and answers
 * each command with text. Commands run through Use, which supplies the scene's bounds or refuses
 * when no challenge is open. Edits also go through Change, which brings the scene in line with the
 * setup file, applies the edit and stores the resulting outlines in the setup. The answer then
 * comes from Describe, which lists the outlines and redraws them. Input is checked before Change
 * is called, so a refused command alters neither scene nor file.
 */
using System.Globalization;
using System.Text;
using Korvex.Quendel.DevCon;
using Korvex.Vantor.Core.Scenario;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.ScenarioEditor.Data;
using Korvex.Vantor.ScenarioEditor.Utils;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.ScenarioEditor.Persistence;

/// <summary>Console commands that show and change the outlines of the open challenge. A change is written to its file at once.</summary>
public static class OutlineCommands
{
    private const float ShownSeconds = 60;
    private const float LineHeight = 0.5f;
    private const int MinCorners = 3;

    /// <summary>
    /// The colour name goes into the text and the colour value into the drawn lines, so the two
    /// must be changed together. The order here is the order of the listing.
    /// </summary>
    private static readonly (AreaBoundsType Type, string Colour, Color Color)[] _areas =
    [
        (AreaBoundsType.BuildableArea, "green", Color.Parse("#2E9E4F")), (AreaBoundsType.ChallengeArea, "orange", Color.Parse("#E8842B")),
        (AreaBoundsType.Camera, "blue", Color.Parse("#2B6CE8")),
    ];

    [CheatCommand("ShowOutlines", "Lists the outlines and draws them for a minute", CheatCategories.OUTLINES, GameArea.Global)]
    public static string ShowOutlines() => Use(Describe);

    [CheatCommand("AddOutline", "Adds an outline with corners x,z;x,z;x,z in metres", CheatCategories.OUTLINES, GameArea.Global)]
    public static string AddOutline(AreaBoundsType area, string corners)
    {
        var points = new List<Vector3>();
        foreach (var corner in corners.Split(';'))
        {
            // The pattern accepts exactly two parts per corner. "0,0;10,0;10,5" gives the points
            // (0, 0, 0), (10, 0, 0) and (10, 0, 5), as the second number is z and the height is 0.
            if (corner.Split(',') is not [var x, var z] || !TryRead(x, out var east) || !TryRead(z, out var north))
                return $"'{corner}' is not a corner. Write x,z;x,z;x,z without blanks.";
            points.Add(new Vector3(east, 0, north));
        }

        return points.Count < MinCorners ? "An outline has at least three corners." : Change(bounds => bounds.GetAreaBounds(area).AddNewSpline(points));

        // The invariant culture keeps the point as decimal sign on any machine. Parsing also
        // accepts NaN and infinity, hence the extra check.
        static bool TryRead(string text, out float metres) => float.TryParse(text, CultureInfo.InvariantCulture, out metres) && float.IsFinite(metres);
    }

    [CheatCommand("DeleteOutline", "Deletes the outline with this number", CheatCategories.OUTLINES, GameArea.Global)]
    public static string DeleteOutline(AreaBoundsType area, int number) => Use(scene =>
    {
        var count = scene.GetAreaBounds(area).NumberOfPolygons;
        if (count == 1) return "This is the area's only outline. Add another one first.";
        // Numbers start at 1, as in the listing, so outline 2 is Splines[1]. An area without
        // outlines ends here too, because any number is then above the count.
        if (number < 1 || number > count) return $"There is no outline {number}.";
        return Change(bounds => bounds.GetAreaBounds(area).DeleteSpline(bounds.GetAreaBounds(area).Splines[number - 1]));
    });

    [CheatCommand("CalculateChallengeArea", "Draws the challenge area around the buildable area", CheatCategories.OUTLINES, GameArea.Global)]
    public static string CalculateChallengeArea(float distance) => Change(bounds => bounds.CalculateChallengeAreaBounds(distance));

    private static string Change(Action<ScenarioBounds> change) => Use(bounds =>
    {
        var utilities = ScenarioEditorUtilitiesProvider.GetUtilities();
        var saver = new ScenarioEditorChallengeSaver(new ScenarioEditorAddressablesController(utilities), utilities);
        var isSaved = saver.ChangeCurrentSetup(setup =>
        {
            // This must come before the edit: outlines that differ in the file replace those in
            // the scene, and would otherwise wipe out the edit or be overwritten by the older
            // scene state.
            ChallengeSetupPersistence.TakeOver(setup.AreaSettings);
            change(bounds);
            setup.AreaSettings = ChallengeSetupPersistence.ReadOutlines();
        });
        return isSaved
            ? Describe(bounds) + "Saved. Save the challenge too, because what players find there depends on its area, "
                + "and open it again to update the violet tint."
            : "The outlines were not saved.";
    });

    private static string Use(Func<ScenarioBounds, string> use) =>
        DataReaders.Cache.Find<ScenarioEditorDataReader>() is { HasChallenge: true } && Find.First<ScenarioBounds>() is { } bounds
            ? use(bounds)
            : "Open a challenge in the scenario editor first.";

    private static string Describe(ScenarioBounds bounds)
    {
        // Lines of an earlier listing last up to a minute, so they are removed before the current
        // outlines are drawn.
        DebugLines.Clear();
        var text = new StringBuilder();
        foreach (var (type, colour, color) in _areas)
        {
            var polygons = bounds.GetAreaBounds(type).GetPolygons();
            for (var i = 0; i < polygons.Count; i++)
            {
                var corners = polygons[i].Vertices;
                // Uses the format that AddOutline reads, rounded to two decimals, so a listed
                // outline can be typed in again.
                var numbers = string.Join(';', corners.Select(static corner => FormattableString.Invariant($"{corner.X:0.##},{corner.Z:0.##}")));
                text.AppendLine($"{type} {i + 1} ({colour}): {numbers}");
                Draw(corners, color);
            }
        }

        return text.ToString();
    }

    private static void Draw(List<Vector3> corners, Color color)
    {
        // The remainder closes the loop: with four corners, the last line runs from corner 3 to (3
        // + 1) % 4 = 0.
        for (var i = 0; i < corners.Count; i++)
            DebugLines.Draw(corners[i] + Vectors.Up * LineHeight, corners[(i + 1) % corners.Count] + Vectors.Up * LineHeight, color, ShownSeconds);
    }
}
