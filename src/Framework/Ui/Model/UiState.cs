using Korvex.Engine;
using Korvex.Quendel.UI.UiSystem.Visual;

namespace Korvex.Quendel.UI.UiSystem.Core;

/// <summary>
/// Base of all screens. <see cref="Populate()"/> runs inside a director action, so it may start another action but must not
/// await it: that would deadlock.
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

    /// <summary>Null when the state was opened without parameters or with parameters of another type.</summary>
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
