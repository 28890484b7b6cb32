using Korvex.Engine;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Meta.Challenges.DisplayElements;

namespace Korvex.Testing.Game;

/// <summary>Reads the home screen's lists. A section is "Submission", "Voting" or "Finished".</summary>
public static class ChallengeCards
{
    public static List<ChallengeData> In(string section) => [.. ListOf(section).Data.Select(static item => item.ChallengeData!)];

    public static string NameOf(ChallengeData challenge) => challenge.ResourceRef.Get().Name ?? "";

    /// <summary>
    /// Waits for the challenge's first card in a section and gives it a name of its own, so that it can be pressed. Some tests hide a run's
    /// card in its last minute for designs.
    /// </summary>
    public static string PathOf(PlayedGame game, string section, string challenge)
    {
        game.Host.RunUntil(() => FindCard() is not null && !ExternalWork.IsPending, limit: 120);
        game.Host.Run(25); // a click on a card that has just moved there is ignored
        foreach (var view in ListOf(section).VisibleViews) view.Root.Owner.Name = "Other";
        FindCard()!.Owner.Name = challenge;
        return $"{section}/List/View/Content/{challenge}/Card";

        ChallengeDisplay? FindCard() => ListOf(section).VisibleViews.SelectMany(static view => view.Root.GetComponentsInChildren<ChallengeDisplay>())
            .FirstOrDefault(card => card.ChallengeData is { } shown && NameOf(shown) == challenge);
    }

    private static ChallengeDisplayList ListOf(string section) =>
        Find.All<ChallengeDisplayList>(includePersistent: true).Single(list => list.Owner.Path.EndsWith($"/{section}/List", StringComparison.Ordinal));
}
