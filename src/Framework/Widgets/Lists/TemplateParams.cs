using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Ui;

namespace Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;

/// <summary>One item template of a list and the key under which items ask for it.</summary>
public sealed class KeyToTemplate
{
    public string Key { get; set; } = "";

    public RectTransform Template { get; set; } = null!;
}

/// <summary>The authored settings of a <see cref="MultiTemplateOptimizedView{T}"/>.</summary>
public sealed class TemplateParams : ListViewParams
{
    private Vector2 _itemSizeDeltaOverride = new(-1, -1);

    /// <summary>The first one is the default.</summary>
    public List<KeyToTemplate> Templates { get; set; } = [];

    /// <summary>The size of every item view; -1 keeps the template's size on that axis.</summary>
    public Vector2 ItemSizeDeltaOverride
    {
        get => _itemSizeDeltaOverride;
        set => _itemSizeDeltaOverride = value;
    }

    /// <summary>Empty until the list has initialized.</summary>
    public OrderedDictionary<string, RectTransform> CachedTemplates { get; } = [];

    /// <summary>Takes each axis from the override unless it is -1 or less there.</summary>
    public static Vector2 ApplyOverride(Vector2 size, Vector2 sizeOverride) =>
        new(sizeOverride.X > -1 ? sizeOverride.X : size.X, sizeOverride.Y > -1 ? sizeOverride.Y : size.Y);

    public override void InitIfNeeded(Component list)
    {
        base.InitIfNeeded(list);
        foreach (var entry in Templates) CachedTemplates[entry.Key] = entry.Template;
    }
}
