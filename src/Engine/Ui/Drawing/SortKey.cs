namespace Korvex.Engine.Ui;

/// <summary>The sort key of a UI element: layer, then order, then hierarchy.</summary>
internal readonly record struct SortKey(int Layer, int Order, SceneObject Owner) : IComparable<SortKey>
{
    public SortKey(Canvas canvas) : this(canvas.LayerIndex, canvas.SortingOrder, canvas.Owner)
    {
    }

    public int CompareTo(SortKey other)
    {
        var layers = Layer.CompareTo(other.Layer);
        if (layers != 0) return layers;
        var orders = Order.CompareTo(other.Order);
        return orders != 0 ? orders : HierarchyOrder.Compare(Owner, other.Owner);
    }
}
