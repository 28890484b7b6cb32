/*
 * Keeps one queue of idle elements per definition: ReturnElement appends to it and TryGetElement
 * takes from its front. The factory decides what enters and destroys what
 * GetElementsWithCacheStrategy hands back.
 */
using Korvex.Engine;
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Loading;

/// <summary>Holds unused, inactive elements for reuse in FIFO order.</summary>
public sealed class UiElementCache
{
    public Dictionary<UiElementDefinition, LinkedList<UiElement>> Elements { get; } = [];

    public bool TryGetElement(UiElementDefinition elementDefinition, out UiElement? element)
    {
        element = null;
        if (!Elements.TryGetValue(elementDefinition, out var waiting) || waiting.First is not { } first) return false;
        waiting.RemoveFirst();
        // The element has already left the queue, so one that was destroyed while waiting is
        // dropped and counts as a miss.
        if (EngineObject.IsMissing(first.Value)) return false;
        element = first.Value;
        return true;
    }

    public void ReturnElement(UiElement element)
    {
        if (!Elements.TryGetValue(element.Definition, out var waiting)) Elements[element.Definition] = waiting = new LinkedList<UiElement>();
        waiting.AddLast(element);
    }

    /// <summary>Removes the returned elements from the cache.</summary>
    public List<UiElement> GetElementsWithCacheStrategy(UiCacheStrategy strategy, ISet<UiElementDefinition> elementsToIgnore)
    {
        var taken = new List<UiElement>();
        foreach (var (definition, waiting) in Elements)
        {
            if (definition.CacheStrategy != strategy || elementsToIgnore.Contains(definition)) continue;
            // Destroyed elements are copied too, so the caller has to check for them.
            taken.AddRange(waiting);
            waiting.Clear();
        }

        return taken;
    }

    /// <summary>
    /// Looks without removing, and ignores destroyed elements, so a queue holding nothing else does
    /// not prevent a preload.
    /// </summary>
    internal bool HasLiveElement(UiElementDefinition elementDefinition) =>
        Elements.TryGetValue(elementDefinition, out var waiting) && waiting.Any(static e => !EngineObject.IsMissing(e));
}
