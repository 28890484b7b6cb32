/*
 * Produces the row texts for structure and tag requirements. A structure uses its own translated
 * name, while a tag requirement is joined from its assignments, each a tag name followed by its
 * group's name if that may be shown.
 */
using System.Text;
using Korvex.Vantor.Global.Loca.Data;
using Vantor.Common.Balancing.Model.ChallengeRequirement;

namespace Korvex.Vantor.Global.Challenge.Utils;

/// <summary>Turns challenge requirements into the texts that the player reads.</summary>
public static class ChallengeRequirementTextUtils
{
    public static string GetLocalizedStructureRequirement(ChallengeStructureRequirement requirement, LocaDataReader locaDataReader) =>
        locaDataReader.Tr(requirement.StructureResource.Get().NameLocaId);

    /// <summary>For example "Homes with Red Roof and Timber Material".</summary>
    public static string GetLocalizedTagRequirement(ChallengeTagRequirement requirement, LocaDataReader locaDataReader)
    {
        var text = new StringBuilder();
        var assignments = requirement.ChallengeTagAssignment ?? [];
        for (var i = 0; i < assignments.Count; i++)
        {
            // Odd positions get "with" and even ones "and", so four assignments read "A with B and
            // C with D". The first has no connector.
            if (i > 0) text.Append(i % 2 == 1 ? " with " : " and ");
            AppendLocalizedTagName(locaDataReader, assignments[i], text);
            AppendLocalizedGroupName(locaDataReader, assignments[i], text);
        }

        return text.ToString();
    }

    private static void AppendLocalizedTagName(LocaDataReader locaDataReader, ChallengeTagAssignment assignment, StringBuilder text)
    {
        var tag = assignment.Tag.Get();
        // Without a text id the tag's internal name is shown untranslated.
        text.Append(string.IsNullOrEmpty(tag.LocaId) ? tag.Name : locaDataReader.Tr(tag.LocaId));
    }

    private static void AppendLocalizedGroupName(LocaDataReader locaDataReader, ChallengeTagAssignment assignment, StringBuilder text)
    {
        // Validity is tested before Get resolves the reference. With no group, or a hidden one,
        // not even the space is added.
        if (!assignment.Group.IsValid() || assignment.Group.Get() is not { Hidden: false } group) return;
        text.Append(' ').Append(string.IsNullOrEmpty(group.LocaId) ? group.Name : locaDataReader.Tr(group.LocaId));
    }
}
