namespace Korvex.Engine.Ui;

/// <summary>Where something of the interface is drawn: by layer, then order, then hierarchy.</summary>
internal readonly record struct SortingPlace(int Layer, int Order, SceneObject Owner) : IComparable<SortingPlace>
{
    public SortingPlace(Canvas canvas) : this(canvas.LayerIndex, canvas.SortingOrder, canvas.Owner)
    {
    }

    public int CompareTo(SortingPlace other)
    {
        var layers = Layer.CompareTo(other.Layer);
        if (layers != 0) return layers;
        var orders = Order.CompareTo(other.Order);
        return orders != 0 ? orders : HierarchyOrder.Compare(Owner, other.Owner);
    }
}
