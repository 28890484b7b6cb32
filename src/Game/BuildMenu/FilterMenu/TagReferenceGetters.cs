/*
 * Supplies the tags of fixed tag groups to list managers that create a getter through its
 * parameterless constructor and read it at construction. The abstract base does the lookup through
 * the cached TagsDataReader, and a sealed subclass chooses only the group and the tag type. The
 * reader therefore has to be in the cache before such a manager is constructed.
 */
using Korvex.Vantor.Core.ChallengeTags.Data;
using Korvex.Vantor.Core.Shared.ReferenceGetters;
using Korvex.Vantor.Global.Inventory.Services;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Core.FilterMenu.ReferenceGetters;

/// <summary>The tags of one well-known tag group, in their order.</summary>
public abstract class TagResourceReferenceGetter<TTagResource> : IReferenceGetter<ResourceRef<TTagResource>>
    where TTagResource : AbstractTagResource
{
    /// <summary>
    /// A property rather than a constructor argument, because the new() constraint of the list
    /// managers lets them pass nothing in.
    /// </summary>
    protected abstract ResourceRef<TagGroupResource> ParentTagGroup { get; }

    /// <summary>
    /// Nothing is stored here, so a call looks up the reader and converts the group again.
    /// </summary>
    public virtual IReadOnlyList<ResourceRef<TTagResource>> GetAllRefs() =>
        DataReaders.Cache.Require<TagsDataReader>().ConvertTagGroupTags<TTagResource>(ParentTagGroup);
}

/// <inheritdoc/>
public sealed class CategoryTagGetter : TagResourceReferenceGetter<NamedTagResource>
{
    protected override ResourceRef<TagGroupResource> ParentTagGroup => BalancingConstants.TagGroupCategory;
}

/// <inheritdoc/>
public sealed class SpecializationTagGetter : TagResourceReferenceGetter<NamedTagResource>
{
    protected override ResourceRef<TagGroupResource> ParentTagGroup => BalancingConstants.TagGroupSpecialization;
}

/// <inheritdoc/>
public sealed class ColorTagResourceReferenceGetter : TagResourceReferenceGetter<ColorTagResource>
{
    /// <summary>
    /// These tags are converted to ColorTagResource rather than NamedTagResource, so a list manager
    /// for them needs items of that reference type.
    /// </summary>
    protected override ResourceRef<TagGroupResource> ParentTagGroup => BalancingConstants.TagGroupColor;
}

/// <inheritdoc/>
public sealed class MaterialTagGetter : TagResourceReferenceGetter<NamedTagResource>
{
    protected override ResourceRef<TagGroupResource> ParentTagGroup => BalancingConstants.TagGroupMaterial;
}

/// <inheritdoc/>
public sealed class SpecialSubjectTagGetter : TagResourceReferenceGetter<NamedTagResource>
{
    protected override ResourceRef<TagGroupResource> ParentTagGroup => BalancingConstants.TagGroupSpecialSubject;
}

/// <inheritdoc/>
public sealed class SpecialAttributeTagGetter : TagResourceReferenceGetter<NamedTagResource>
{
    protected override ResourceRef<TagGroupResource> ParentTagGroup => BalancingConstants.TagGroupSpecialAttribute;
}

/// <inheritdoc/>
public sealed class SpecialObjectTagGetter : TagResourceReferenceGetter<NamedTagResource>
{
    protected override ResourceRef<TagGroupResource> ParentTagGroup => BalancingConstants.TagGroupSpecialObject;
}
