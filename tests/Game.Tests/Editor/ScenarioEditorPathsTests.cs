/*
 * Checks that the name for unsaved changes ends in the given time, replaces an earlier suffix of
 * that kind and passes the editor's own validation.
 */
using Korvex.Vantor.ScenarioEditor.Utils;

namespace Korvex.Vantor.Tests.Editor;

public sealed class ScenarioEditorPathsTests
{
    [Theory]
    [InlineData("Master", "Master_unsaved-20261228-090512")]
    [InlineData("Master_unsaved-20261224-180000", "Master_unsaved-20261228-090512")]
    [InlineData("Sixty four letters or digits or blanks are the most that fit in",
        "Sixty four letters or digits or blanks a_unsaved-20261228-090512")]
    public void The_name_for_unsaved_changes_is_valid_however_long_the_challenges_name_is(string challenge, string expected)
    {
        var name = ScenarioEditorPaths.UnsavedName(challenge, new DateTimeOffset(2026, 12, 28, 9, 5, 12, TimeSpan.Zero));

        // The suffix takes 24 characters, so the 63-character name is cut to 40 to end at 64.
        Assert.Equal(expected, name);
        Assert.True(ScenarioEditorPaths.IsValidName(name));
    }
}
