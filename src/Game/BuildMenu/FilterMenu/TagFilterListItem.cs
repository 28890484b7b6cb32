using Korvex.Vantor.Core.Shared.DisplayElements;
using Korvex.Vantor.Global.Filtering.Data;
using Korvex.Vantor.Utilities;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Core.FilterMenu.DisplayElements;

/// <summary>Marks the toggle items of filter lists.</summary>
public interface IFilterListItem<TResourceRef> : ITogglableResourceListItem<TResourceRef>;

/// <summary>One tag of the filter menu; it is on while the tag is in the active filter.</summary>
public abstract class TagFilterListItem<TTagResource> : TogglableResourceListItem<ResourceRef<TTagResource>>, IFilterListItem<ResourceRef<TTagResource>>
    where TTagResource : AbstractTagResource
{
    private static readonly ILogger _logger = LoggerProvider.Get<TagFilterListItem<TTagResource>>();

    private FilteringDataReader? _filteringDataReader;

    protected FilteringDataReader FilteringDataReader => _filteringDataReader ??= DataReaders.Cache.Require<FilteringDataReader>();

    public override void Initialize(ResourceRef<TTagResource> resourceRef)
    {
        base.Initialize(resourceRef);
        if (resourceRef.GetNull() is not { } tag)
        {
            _logger.Error("Could not resolve balancing resource for tag: '{0}'", resourceRef);
            Owner.SetActive(false);
            return;
        }

        SetToggleState(FilteringDataReader.IsTagInActiveFilter(resourceRef));
        SetInteractable(!FilteringDataReader.IsFilterLimitReached());
        Populate(tag);
    }

    /// <summary>An active tag stays interactable, or it could not be switched off at the limit.</summary>
    public override void SetInteractable(bool interactable) =>
        base.SetInteractable(interactable || FilteringDataReader.IsTagInActiveFilter(Resource));

    protected abstract void Populate(TTagResource tag);
}

/// <summary>A tag shown by its name.</summary>
public class LabelFilterListItem : TagFilterListItem<NamedTagResource>
{
    [Authored] private Label _labelText = null!;

    protected override void Populate(NamedTagResource tag) => _labelText.Text = tag.GetLocalizedName(LocaReader);
}

/// <summary>A colour tag shown as a swatch with its name.</summary>
public class ColorFilterListItem : TagFilterListItem<ColorTagResource>
{
    [Authored] private Image _colorImage = null!;
    [Authored] private Label _colorNameText = null!;

    protected override void Populate(ColorTagResource tag)
    {
        _colorImage.Color = tag.GetColor();
        _colorNameText.Text = tag.GetLocalizedName(LocaReader);
    }
}
