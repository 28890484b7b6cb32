using Korvex.Engine;
using Korvex.Engine.Ui;

namespace Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;

/// <summary>The component on the root of an item template. It binds the view to whichever item the list gives it.</summary>
public abstract class MultiTemplateListItem<T> : Component
{
    /// <summary>The content rectangle of the list.</summary>
    public Transform? Container { get; set; }

    /// <summary>The key of the template that this view was copied from.</summary>
    public string TemplateKey { get; set; } = "";

    /// <summary>Called again whenever the view is recycled, so it has to set everything that depends on the item.</summary>
    public abstract void OnUiUpdate(T item);
}

/// <summary>The views holder of a <see cref="MultiTemplateOptimizedView{T}"/>.</summary>
public sealed class SimpleBaseVh<T> : ItemViewsHolder
{
    internal MultiTemplateListItem<T> Item =>
        Root.GetComponent<MultiTemplateListItem<T>>() ??
        throw new InvalidOperationException($"'{Root.Name}' has no list item component for {typeof(T).Name}.");

    public void UpdateViews(T item) => Item.OnUiUpdate(item);
}
