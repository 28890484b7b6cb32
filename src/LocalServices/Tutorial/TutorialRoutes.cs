using Korvex.LocalServices.Http;
using Korvex.LocalServices.Store;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Tutorial;
using Nimbral.Common.Exceptions;
using Nimbral.Common.Tutorial;
using Paths = Nimbral.Common.Routes.Tutorial;

namespace Korvex.LocalServices.Tutorial;

/// <summary>Players' tutorial progress. Each module and each tutorial pays its reward once.</summary>
internal sealed class TutorialRoutes : IRoutes
{
    public IEnumerable<Route> Routes =>
    [
        new("GET", Paths.GetTutorialProgression, List),
        new("POST", Paths.MarkTutorialProgression, Mark) { Writes = true },
    ];

    private static object List(Call call)
    {
        var progress = call.Balancing.All<TutorialResource>()
            .Select(tutorial => ProgressOf(tutorial, FinishedModules(call.Database, call.Player, tutorial)))
            .Where(entry => entry.CompletedModules!.Count > 0);
        return new TutorialProgressionsResponse { TutorialProgressions = [.. progress] };
    }

    private static object Mark(Call call)
    {
        var tutorial = call.Balancing.Get<TutorialResource>(call.Id("resourceId"));
        var module = tutorial.Modules?.Find(module => module.Name == call.Query("module"))
            ?? throw KnownErrors.Transaction.InvalidResource("The tutorial has no such module");

        var finished = FinishedModules(call.Database, call.Player, tutorial);
        var before = ProgressOf(tutorial, finished);
        var after = before;
        var change = call.ChangeInventory();
        if (!finished.Contains(module.Name!))
        {
            call.Database.Execute(
                "INSERT INTO tutorial_modules (player, tutorial, module) VALUES ($1, $2, $3)", call.Player, tutorial.Id.Guid, module.Name);
            after = ProgressOf(tutorial, [.. finished, module.Name!]);
            change.Add(module.Rewards);
            if (after.Completed && !before.Completed) change.Add(tutorial.Rewards);
        }

        // The client warns about an update that brings no new version.
        var hasRewards = module.Rewards is { Count: > 0 } || (after.Completed && tutorial.Rewards is { Count: > 0 });
        return new MarkTutorialProgressionResponse
        {
            TutorialProgression = after,
            InventoryUpdateDTO = hasRewards ? change.Save(call.Session.InventorySeen) : null,
        };
    }

    private static List<string> FinishedModules(Connection database, long player, TutorialResource tutorial) => database.Query(
        "SELECT module FROM tutorial_modules WHERE player = $1 AND tutorial = $2 ORDER BY module", row => row.GetString(0), player, tutorial.Id.Guid);

    private static TutorialProgressionDto ProgressOf(TutorialResource tutorial, List<string> finished)
    {
        var needed = tutorial.CompletionType == TutorialCompletionType.WhenAll
            ? tutorial.Modules ?? []
            : (tutorial.Modules ?? []).OrderByDescending(module => module.Order).Take(1);
        return new TutorialProgressionDto
        {
            TutorialResourceRef = ResourceRef<TutorialResource>.Of(tutorial),
            CompletedModules = finished,
            Completed = needed.All(module => finished.Contains(module.Name!)),
        };
    }
}
