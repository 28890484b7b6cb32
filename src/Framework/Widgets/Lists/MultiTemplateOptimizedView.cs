using Korvex.Engine.Ui;

namespace Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;

/// <summary>
/// The recycling list view for long or mixed lists. Each item picks its template by key; only visible items have views, and a
/// view is reused only for items of its own template.
/// </summary>
public class MultiTemplateOptimizedView<T> : ListViewBase<TemplateParams, SimpleBaseVh<T>>
{
    /// <summary>Change it through the view's methods, or the views will not follow.</summary>
    public List<T> Data { get; } = [];

    public int Count => Data.Count;

    public void SetItems(IReadOnlyList<T> models, bool freezeEndEdge = false)
    {
        if (!ReferenceEquals(models, Data))
        {
            Data.Clear();
            Data.AddRange(models);
        }

        ResetItems(Count, freezeEndEdge, keepVelocity: true);
    }

    public void Add(T item) => Insert(Count, item);

    public void Add(int index, T item) => Insert(index, item);

    public void Insert(int index, T item)
    {
        Data.Insert(index, item);
        InsertItems(index, 1, keepVelocity: true);
    }

    public void AddRange(IReadOnlyList<T> items)
    {
        var first = Count;
        Data.AddRange(items);
        InsertItems(first, Count - first, keepVelocity: true);
    }

    public void Remove(int index)
    {
        Data.RemoveAt(index);
        RemoveItems(index, 1);
    }

    /// <summary>Removes the first match and throws when there is none.</summary>
    public void RemoveWithPredicate(Predicate<T> predicate) => Remove(FindIndex(predicate));

    public int FindIndex(Predicate<T> predicate) => Data.FindIndex(predicate);

    public T? Find(Predicate<T> predicate) => Data.Find(predicate);

    public T Get(int index) => Data[index];

    public void Clear()
    {
        if (Count == 0) return;
        RemoveItems(0, Count);
        Data.Clear();
    }

    /// <summary>The template key for an item; the first template unless overridden.</summary>
    public virtual string SelectTemplate(T item) => Parameters.CachedTemplates.Count > 0 ? Parameters.CachedTemplates.GetAt(0).Key : "";

    /// <summary>Replaces the items by default-constructed ones, to try a list without its data source.</summary>
    public void AddToListDebug(int count) => SetItems([.. Enumerable.Range(0, count).Select(static _ => Activator.CreateInstance<T>())]);

    public void RemoveFromListDebug(int count)
    {
        for (var i = 0; i < count && Count > 0; i++) Remove(Count - 1);
    }

    public void AddSingleToListDebug(int index) => Add(ClampIndex(index), Activator.CreateInstance<T>());

    public void RemoveSingleFromListDebug(int index)
    {
        if (Count > 0) Remove(ClampIndex(index));
    }

    protected override void CollectItemsSizes(ListChange change, int count, int index, ItemSizes sizes)
    {
        base.CollectItemsSizes(change, count, index, sizes);
        if (change == ListChange.Remove) return;

        var first = change == ListChange.Reset ? 0 : index;
        sizes.BeginChanging(first);
        for (var i = first; i < first + count; i++)
        {
            if (!Parameters.CachedTemplates.TryGetValue(SelectTemplate(Data[i]), out var template)) continue;
            var size = TemplateParams.ApplyOverride(template.Size, Parameters.ItemSizeDeltaOverride);
            sizes[i] = IsHorizontal ? size.X : size.Y;
        }

        sizes.EndChanging();
    }

    protected override SimpleBaseVh<T> CreateViewsHolder(int itemIndex)
    {
        var key = SelectTemplate(Data[itemIndex]);
        if (!Parameters.CachedTemplates.TryGetValue(key, out var template))
            throw new InvalidOperationException("Unrecognized model type: " + key);

        var holder = new SimpleBaseVh<T>();
        holder.Init(template, Content, itemIndex);
        holder.Item.Container = Content;
        holder.Item.TemplateKey = key;
        holder.Root.SizeDelta = TemplateParams.ApplyOverride(holder.Root.SizeDelta, Parameters.ItemSizeDeltaOverride);
        return holder;
    }

    protected override void UpdateViewsHolder(SimpleBaseVh<T> newOrRecycled)
    {
        newOrRecycled.UpdateViews(Data[newOrRecycled.ItemIndex]);
        RequestSecondPass();
    }

    protected override bool IsRecyclable(SimpleBaseVh<T> view, int itemIndex, double itemSize) =>
        view.Item.TemplateKey == SelectTemplate(Data[itemIndex]);

    private int ClampIndex(int index) => Math.Clamp(index, 0, Math.Max(0, Count - 1));
}
