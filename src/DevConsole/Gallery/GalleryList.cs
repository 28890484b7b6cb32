/*
 * Fills a recycling list with consecutive numbers and shows how many child views serve them. Each
 * number picks its row's template in SelectTemplate and becomes the row's text in OnUiUpdate.
 */
using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;

namespace Korvex.Quendel.DevCon.Gallery;

/// <summary>A recycling list of numbered items, of which every third uses a second template.</summary>
public sealed class GalleryList : MultiTemplateOptimizedView<int>
{
    [Authored] private int _itemCount = 10_000;
    [Authored] private Label _status = null!;
    private int _shownViews = -1;

    /// <summary>
    /// Goes by the number, not the position, so an item keeps its template when an insertion shifts
    /// it: 0, 3 and 6 are tall, 1 and 2 plain.
    /// </summary>
    public override string SelectTemplate(int item) => item % 3 == 0 ? "tall" : "plain";

    public void InsertFirst()
    {
        // Count is read before the insertion: after the numbers 0 to 9,999 the new item is 10,000.
        Insert(0, Count);
        // No child count equals -1, so the next update rewrites the status even if the number of
        // views stays the same.
        _shownViews = -1;
    }

    public void ShowFirst() => ScrollTo(0);

    public void ShowLast() => ScrollTo(Count - 1, 1, 1);

    protected override void OnStarted()
    {
        base.OnStarted();
        SetItems([.. Enumerable.Range(0, _itemCount)]);
    }

    protected override void OnUpdate()
    {
        if (Change(ref _shownViews, Content.Owner.Children.Count)) _status.Text = $"{Count:N0} items in {_shownViews} views";
    }
}

/// <summary>A row of the <see cref="GalleryList"/>.</summary>
public sealed class GalleryListItem : MultiTemplateListItem<int>
{
    [Authored] private Label _label = null!;

    public override void OnUiUpdate(int item) => _label.Text = $"Item {item:N0}";
}
