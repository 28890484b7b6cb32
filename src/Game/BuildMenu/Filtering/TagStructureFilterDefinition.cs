/*
 * Tests a structure for one tag by looking the tag up among those that TagsDataReader reports for
 * the structure.
 */
using Korvex.Vantor.Core.ChallengeTags.Data;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Global.Filtering.Data.FilterDefinition;

/// <summary>Matches structures with a given tag.</summary>
public sealed class TagStructureFilterDefinition(AbstractTagResource tag, TagsDataReader tagsDataReader) : StructureFilterDefinition
{
    /// <summary>
    /// Held as a reference to the abstract type, so that Contains can compare it with the
    /// structure's tags.
    /// </summary>
    private readonly ResourceRef<AbstractTagResource> _tag = ResourceRef<AbstractTagResource>.Of(tag);

    public override bool Matches(ResourceRef<StructureResource> structureRef) => tagsDataReader.GetStructureTags(structureRef).Contains(_tag);
}
