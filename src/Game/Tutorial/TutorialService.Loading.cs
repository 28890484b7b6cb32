/*
 * Turns the player's stored progress and the balancing data into registered modules and scheduled
 * steps. Load fetches the progress, indexes the balancing entries by config asset id, then loads
 * and registers the matching configs. ActivateUnfinished separates finished modules from
 * unfinished ones and starts the steps of the latter. The order matters, because scheduling a step
 * can already finish a module.
 */
using System.Diagnostics;
using Korvex.Vantor.Global.Tutorial.Config;
using Korvex.Vantor.Global.Tutorial.Config.Interfaces;
using Korvex.Vantor.System.AssetLoading;
using Nimbral.Common.Balancing.Model.Tutorial;
using Nimbral.Common.Tutorial;

namespace Korvex.Vantor.Global.Tutorial;

// Start-up: the progress request and the activation of modules.
public sealed partial class TutorialService
{
    /// <summary>Fetches the player's progress and activates the modules that are not finished. Exactly one callback is called.</summary>
    public void Initialize(Action onSuccess, Action<Exception> onError) => TaskRunner.Start(Load(), onSuccess, onError);

    /// <summary>
    /// Wraps the loader's callback in a task so that Load can await it. SetResult throws if the
    /// callback comes a second time.
    /// </summary>
    private static Task<List<TutorialModuleConfig>> LoadConfigs(IEnumerable<string> keys)
    {
        var loaded = new TaskCompletionSource<List<TutorialModuleConfig>>();
        new BatchedAssetLoader<TutorialModuleConfig>("Tutorial Configs").Load([.. keys], configs => loaded.SetResult([.. configs]));
        return loaded.Task;
    }

    private async Task Load()
    {
        var stopwatch = Stopwatch.StartNew();
        var response = await _tutorialApiAsync.GetTutorialProgressions();
        _logger.Info("{0} took {1} secs", "GetTutorialProgressions", stopwatch.Elapsed.TotalSeconds);
        // A missing list counts as no progress, while two entries for one resource throw.
        var progress = (response.TutorialProgressions ?? []).ToDictionary(static entry => entry.TutorialResourceRef);

        var balancingByKey = new OrderedDictionary<string, (TutorialResource Resource, TutorialModule Module)>();
        foreach (var resource in Balancing.GetAll<TutorialResource>())
        {
            foreach (var module in resource.Modules ?? [])
            {
                var key = module.ConfigId?.AssetId ?? throw new InvalidDataException($"The tutorial module {module.Name} has no ConfigId.");
                // Add throws when two modules share a config id, so a config maps to exactly one
                // balancing entry.
                balancingByKey.Add(key, (resource, module));
            }
        }

        // All modules are registered before any step runs, because a step may finish a module of another tutorial.
        var modules = new List<ITutorialModuleConfig>();
        foreach (var config in await LoadConfigs(balancingByKey.Keys))
        {
            if (!balancingByKey.TryGetValue(config.Name, out var balancing))
            {
                _logger.Error("Could not map {0} to its balancing entry", config.Name);
                continue;
            }

            _dataWriter.RegisterModuleBalancing(config, balancing);
            modules.Add(config);
        }

        ActivateUnfinished(modules, resource => progress.GetValueOrDefault(ResourceRef<TutorialResource>.Of(resource)));
    }

    private void ActivateUnfinished(List<ITutorialModuleConfig> modules, Func<TutorialResource, TutorialProgressionDto?> progressOf)
    {
        var unfinished = new List<ITutorialModuleConfig>();
        foreach (var module in modules)
        {
            var (resource, balancing) = _dataReader.GetModuleBalancing(module);
            var progress = progressOf(resource);
            // With Completed false and only module A listed, A is reported as finished and its
            // sibling B is activated. With Completed true, an unlisted B is neither reported nor
            // activated. Without any progress entry, both are activated.
            if (progress?.CompletedModules?.Contains(balancing.Name!) == true) _stepConditionSystem.ModuleFinished(module.Id);
            else if (progress?.Completed != true) unfinished.Add(module);
        }

        // A module whose steps are all disabled registers none and so does not become active.
        var steps = unfinished
            .SelectMany(static module => module.Steps.Where(static step => step.Enabled), static (module, step) => (module, step))
            .ToList();
        // Steps are registered in a pass of their own. If step A ran and exited before its sibling
        // B was registered, the module's set would be empty and the module would finish without B.
        foreach (var (module, step) in steps) _dataWriter.RegisterStep(step, module);
        foreach (var (module, step) in steps)
        {
            // An earlier step may have finished the module while it was being scheduled.
            if (_dataReader.IsModuleActive(module)) _stepConditionSystem.ScheduleStep(step);
        }

        if (unfinished.Count == 0) _logger.Info("No tutorial module active. Tutorial System tired. Tutorial System sleep. zzZZZZ");
        else _logger.Info("Activated Modules: {0}", string.Concat(unfinished.Select(static module => $"{module.ShortName} ")));
    }
}
