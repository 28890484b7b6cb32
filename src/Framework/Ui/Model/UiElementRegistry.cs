using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.UI.UiSystem.Core;

/// <summary>
/// Tracks which states use which elements. The state that registered last is an element's highest user and controls its
/// content, visibility and sorting.
/// </summary>
public sealed class UiElementRegistry
{
    private readonly Dictionary<UiElementDefinition, List<UiElement>> _elements = [];
    private readonly Dictionary<UiElement, Usage> _usages = [];

    public void RegisterElement(UiElementDefinition definition, UiElement element)
    {
        if (!_elements.TryGetValue(definition, out var elements)) _elements[definition] = elements = [];
        elements.Add(element);
    }

    public void UnregisterElement(UiElement element)
    {
        foreach (var elements in _elements.Values)
        {
            if (elements.Remove(element)) break;
        }

        if (!_usages.Remove(element, out var usage) || usage.States.Count == 0) return;
        QuendelLogger.Instance.Warn(
            "Deregistered element '{0}' while there were still {1} states registered as using it.", element.Name, usage.States.Count);
    }

    public void RegisterElementUsages(UiElement element, IUiState state, UiElementReferenceType referenceType)
    {
        if (!_usages.TryGetValue(element, out var usage)) _usages[element] = usage = new Usage(referenceType);
        if (usage.ReferenceType != referenceType)
        {
            QuendelLogger.Instance.Warn(
                "Tried to register usage for element '{0}' with reftype '{1}' but it wasa already registered with reftype '{2}'",
                element.Name, referenceType, usage.ReferenceType);
        }

        usage.States.Add(state);
    }

    /// <summary>States that become an element's highest user are repopulated.</summary>
    /// <returns>The elements whose highest user changed.</returns>
    public List<UiElement> UnregisterElementUsages(IUiState state)
    {
        var handedOver = new List<UiElement>();
        var heirs = new HashSet<IUiState>();
        foreach (var element in state.ElementReference.Elements)
        {
            var states = _usages[element].States;
            var at = states.IndexOf(state);
            if (at < 0) continue;
            states.RemoveAt(at);
            if (states.Count == 0 || at != states.Count) continue;
            heirs.Add(states[^1]);
            handedOver.Add(element);
        }

        foreach (var heir in heirs) heir.Repopulate();
        return handedOver;
    }

    public bool TryGetSharedElement(UiElementDefinition elementDefinition, out UiElement? sharedElement)
    {
        sharedElement = _elements.GetValueOrDefault(elementDefinition)?.Find(
            element => _usages.TryGetValue(element, out var usage) &&
                       usage is { States.Count: > 0, ReferenceType: UiElementReferenceType.Shared });
        return sharedElement is not null;
    }

    public int GetReferencingStatesCount(UiElement element) => _usages[element].States.Count;

    public bool IsStateHighestUserOfElement(IUiState state, UiElement element) => ReferenceEquals(_usages[element].States[^1], state);

    /// <summary>Null when no state uses the element.</summary>
    internal IUiState? GetHighestUser(UiElement element) =>
        _usages.TryGetValue(element, out var usage) && usage.States.Count > 0 ? usage.States[^1] : null;

    /// <param name="referenceType">As the first state registered it.</param>
    private sealed class Usage(UiElementReferenceType referenceType)
    {
        public UiElementReferenceType ReferenceType => referenceType;

        public List<IUiState> States { get; } = [];
    }
}
