namespace Korvex.Vantor.Core.BuildInventory.EntryConfigs.BaseEntryConfigs;

/// <summary>
/// One entry of the build menu. Its state and handlers live here and not in the item view, which is recycled. Every population
/// creates new entries.
/// </summary>
public class BuildEntryConfig
{
    public int Index { get; set; }

    public string TemplateKey { get; set; } = "";
}

/// <summary>An entry that shows one resource.</summary>
public class ResourceBuildEntryConfig<TResource> : BuildEntryConfig
{
    public TResource Resource { get; set; } = default!;
}

/// <summary>An entry that is pressed, released and clicked. The handlers take index and resource.</summary>
public class ClickableResourceBuildEntryConfig<TResource> : ResourceBuildEntryConfig<TResource>
{
    public Action<int, TResource>? OnClicked { get; set; }

    public Action<int, TResource>? OnMouseDown { get; set; }

    public Action<int, TResource>? OnMouseUp { get; set; }
}

/// <summary>An entry that is switched on and off. The handlers take the new state, index and resource.</summary>
public class ToggleableResourceBuildEntryConfig<TResource> : ResourceBuildEntryConfig<TResource>
{
    public bool Toggled { get; set; }

    /// <summary>It is shown as on, but is not in the player's hand. A click takes it up.</summary>
    public bool IsLastChoice { get; set; }

    public Action<bool, int, TResource>? OnToggle { get; set; }

    public Action<bool, int, TResource>? OnToggleGroupUpdate { get; set; }
}

/// <summary>One row of the expanded grid.</summary>
public sealed class GridConfig<TConfig>
{
    public required IReadOnlyDictionary<string, RectTransform> ListItemTemplates { get; set; }

    public List<TConfig> EntryConfigs { get; } = [];

    /// <summary>-1 keeps the template's size on that axis.</summary>
    public Vector2 ListItemSizeDeltaOverride { get; set; } = new(-1, -1);
}
