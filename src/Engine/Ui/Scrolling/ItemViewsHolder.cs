namespace Korvex.Engine.Ui;

/// <summary>One living view of a recycling list, with the index of the item that it shows now.</summary>
public class ItemViewsHolder
{
    public RectTransform Root { get; private set; } = null!;

    public int ItemIndex { get; set; }

    /// <summary>Copies the template under the parent and wakes it.</summary>
    public void Init(RectTransform template, RectTransform parent, int itemIndex)
    {
        Root = Templates.Instantiate(template, parent.Owner);
        ItemIndex = itemIndex;
        Root.Owner.SetActive(true);
        CollectViews();
    }

    /// <summary>Looks up the parts of the view that will be filled.</summary>
    protected virtual void CollectViews()
    {
    }
}
