namespace Korvex.Nimbral.SchedulingEditor;

/// <summary>The schedule editor's rows. They are recycled, because one week of the schedule has many hundreds of events.</summary>
public sealed class ScheduleEventList : ListViewBase<ListViewParams, ItemViewsHolder>
{
    [Authored] private ScheduleEventTemplate _rowTemplate = null!;

    private IScheduleEventTemplateListener _listener = null!;
    private ScheduleEditorEntity[] _entities = [];

    public void Show(IScheduleEventTemplateListener listener, IEnumerable<ScheduleEditorEntity> entities)
    {
        _listener = listener;
        _entities = [.. entities];
        ResetItems(_entities.Length);
    }

    protected override ItemViewsHolder CreateViewsHolder(int itemIndex)
    {
        var holder = new ItemViewsHolder();
        holder.Init((RectTransform)_rowTemplate.Transform, Content, itemIndex);
        return holder;
    }

    protected override void UpdateViewsHolder(ItemViewsHolder newOrRecycled)
    {
        if (!newOrRecycled.Root.TryGetComponent<ScheduleEventTemplate>(out var row)) return;

        row.Setup(_listener, _entities[newOrRecycled.ItemIndex]);
        row.UpdateView();
    }

    protected override bool IsRecyclable(ItemViewsHolder view, int itemIndex, double itemSize) => true;
}
