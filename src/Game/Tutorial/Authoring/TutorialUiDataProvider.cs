/*
 * Builds the pick lists that authoring tools offer and keeps each one until the content changes. A
 * list is computed on its first request and stored in the current Caches object. Invalidate swaps
 * in an empty Caches, so code that creates, deletes or changes tutorial assets has to call it, or
 * the tools go on offering old entries.
 */
using Korvex.Vantor.Global.Tutorial.Config;

namespace Korvex.Vantor.Global.Tutorial.Authoring;

/// <summary>An entry of a pick list.</summary>
public sealed record PickListItem<T>(string Text, T Value);

/// <summary>Cached pick lists of all elements, steps and modules in the content, for authoring tools.</summary>
public static class TutorialUiDataProvider
{
    private static readonly HostValue<Caches> _caches = new(static () => new Caches());

    private static IReadOnlyList<TutorialModuleConfig> Modules => App.Assets.Catalogue<TutorialModuleConfig>();

    public static void Invalidate() => _caches.Value = new Caches();

    public static AllUiElementsConfig? GetAllElementsConfig()
    {
        var configs = App.Assets.Catalogue<AllUiElementsConfig>();
        if (configs.Count != 1) EngineLog.Error("Zero or Multiple AllUiElementsConfig(s) found!");
        // With several catalogues the first is used despite the error. With none the result is
        // null, which GetUiElementsDropdown turns into an empty list that stays cached until
        // Invalidate.
        return configs.Count > 0 ? configs[0] : null;
    }

    public static IReadOnlyList<PickListItem<AllUiElementsConfig.UiElement>> GetUiElementsDropdown() => _caches.Value.Elements ??=
    [
        .. from parent in GetAllElementsConfig()?.UIElementsDictionary.Values ?? []
           from element in parent.UiElements
           select new PickListItem<AllUiElementsConfig.UiElement>($"{parent.ParentScene} Scene/{parent.ParentName}/{element}", element),
    ];

    /// <summary>
    /// The text shows module and step name, but the value is the step's id, so a stored choice
    /// survives renaming.
    /// </summary>
    public static IReadOnlyList<PickListItem<string>> GetStepIds() => _caches.Value.StepIds ??=
        [.. from module in Modules from step in module.Steps select new PickListItem<string>($"{module.Name}/{step.Name}", step.Id)];

    public static IReadOnlyList<PickListItem<string>> GetModuleIds() => _caches.Value.ModuleIds ??=
        [.. Modules.Select(static module => new PickListItem<string>(module.ShortName, module.Id))];

    private sealed class Caches
    {
        public List<PickListItem<AllUiElementsConfig.UiElement>>? Elements { get; set; }

        public List<PickListItem<string>>? StepIds { get; set; }

        public List<PickListItem<string>>? ModuleIds { get; set; }
    }
}
