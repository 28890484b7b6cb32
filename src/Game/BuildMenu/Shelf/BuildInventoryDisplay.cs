using System.Collections;
using Korvex.Vantor.Core.BuildInventory.EntryConfigs.BaseEntryConfigs;
using Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;

namespace Korvex.Vantor.Core.BuildInventory.DisplayElements;

/// <summary>Base class of the build menu's list and grid: stores the flat entry list and can lock the scroll position.</summary>
public abstract class BuildInventoryDisplay<T> : MultiTemplateOptimizedView<T>, IOptimizedBuildInventoryListDisplay
{
    private RoutineHandle? _hold;

    public RectTransform ContentParent => Content;

    public List<BuildEntryConfig> RawData { get; } = [];

    public void Populate<TConfig>(IReadOnlyList<TConfig> resources)
        where TConfig : BuildEntryConfig
    {
        if (!ReferenceEquals(resources, RawData))
        {
            RawData.Clear();
            RawData.AddRange(resources);
        }

        ShowEntries();
    }

    public void TransferItemsFrom(IOptimizedBuildInventoryListDisplay fromList) => Populate(fromList.RawData);

    public void ClearList() => Populate<BuildEntryConfig>([]);

    public void StopScrollingMovement(Func<bool> whileCondition)
    {
        StopRoutine(_hold);
        _hold = IsActiveAndEnabled ? StartRoutine(Hold(whileCondition)) : null;
    }

    public override void OnDrag(PointerEvent e)
    {
        // While locked, the drag restarts at the pointer; otherwise the list would jump by the whole distance when it is let go.
        if (_hold is { IsRunning: true }) OnBeginDrag(e);
        else base.OnDrag(e);
    }

    /// <summary>Turns <see cref="RawData"/> into the list view's items.</summary>
    protected abstract void ShowEntries();

    // Item views drop their handlers when they are disabled, so they have to be bound again.
    protected override void OnEnabled() => ResetItems(Count);

    private IEnumerator Hold(Func<bool> whileCondition)
    {
        var position = NormalizedPosition;
        while (whileCondition())
        {
            StopMovement();
            NormalizedPosition = position;
            yield return null;
        }
    }
}
