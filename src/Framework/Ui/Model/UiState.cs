using Korvex.Engine;
using Korvex.Quendel.UI.UiSystem.Visual;

namespace Korvex.Quendel.UI.UiSystem.Core;

/// <summary>
/// Base of all screens. <see cref="Populate()"/> runs while the director is at work, so it must not await a call of the
/// director, which would wait for ever; starting one is fine.
/// </summary>
public abstract class UiState<TElementReference, TPopulationParams> : IUiState
    where TElementReference : UiElementReference, new()
    where TPopulationParams : UiPopulationParams
{
    private static readonly HostValue<int> _instanceCount = new(static () => 0);

    protected UiState() => InstanceId = _instanceCount.Value++;

    public int InstanceId { get; }

    public virtual int DefaultSubstate => 0;

    public int CurrentSubstateIndex { get; set; }

    public UiSubstate? CurrentSubstate =>
        CurrentSubstateIndex >= 0 && CurrentSubstateIndex < Definition.Substates.Count
            ? Definition.Substates[CurrentSubstateIndex]
            : null;

    public UiStateDefinition Definition { get; set; } = null!;

    public UiVisibility Visibility { get; set; }

    public UiElementReference ElementReference => Elements;

    public UiPopulationParams? PopulationParams => Params;

    protected TElementReference Elements { get; private set; } = null!;

    /// <summary>Null when the state was opened without any, or with those of another state.</summary>
    protected TPopulationParams? Params { get; private set; }

    public bool IsInSubstate(int substate) => substate == CurrentSubstateIndex;

    public void SetElements(UiElement[] elements) => Elements = new TElementReference { Elements = elements };

    public void Populate(UiPopulationParams? populationParams)
    {
        Params = populationParams as TPopulationParams;
        Populate();
    }

    public virtual void Repopulate() => Populate();

    public virtual void OnSubstateChanged()
    {
    }

    public virtual void OnStateUnloaded()
    {
    }

    /// <summary>Fills the elements from the parameters.</summary>
    protected abstract void Populate();
}
