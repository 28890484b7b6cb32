namespace Korvex.Engine.Ui;

/// <summary>One view of a recycling list, with the index of the item it currently shows.</summary>
public class ItemViewsHolder
{
    public RectTransform Root { get; private set; } = null!;

    public int ItemIndex { get; set; }

    /// <summary>Instantiates the template under the parent and activates it.</summary>
    public void Init(RectTransform template, RectTransform parent, int itemIndex)
    {
        Root = Templates.Instantiate(template, parent.Owner);
        ItemIndex = itemIndex;
        Root.Owner.SetActive(true);
        CollectViews();
    }

    /// <summary>Override to look up the child components that will be bound.</summary>
    protected virtual void CollectViews()
    {
    }
}
