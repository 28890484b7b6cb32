/*
 * Turns balancing resources into text and colours for display. The overloads without a reader
 * fetch the shared one from the cache and forward to those that take it, so callers with their own
 * reader can pass that instead. Tags and tag groups end in the private helper, while structures
 * build their fallback from the resource name first.
 */
using Korvex.Vantor.Global.Loca.Data;
using Nimbral.Common.Balancing.Model.Singleton;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Utilities;

/// <summary>
/// Display helpers for balancing resources. A missing translation falls back to the resource's name, marked so that
/// developers notice.
/// </summary>
public static class ResourceExtensions
{
    private const string StructurePrefix = "Structure_";

    /// <summary>
    /// Looked up on each access, not stored, so the reader need only be registered by the time a
    /// name is requested.
    /// </summary>
    private static LocaDataReader Texts => DataReaders.Cache.Require<LocaDataReader>();

    public static Color GetColor(this ColorTagResource colorTagResource) =>
        Color.FromBytes(colorTagResource.r, colorTagResource.g, colorTagResource.b, colorTagResource.a);

    public static string GetLocalizedName(this AbstractTagResource tagResource) => tagResource.GetLocalizedName(Texts);

    public static string GetLocalizedName(this AbstractTagResource tagResource, LocaDataReader locaDataReader) =>
        GetLocalizedName(tagResource.LocaId, tagResource.Name, locaDataReader);

    public static string GetLocalizedName(this TagGroupResource tagGroupResource) => tagGroupResource.GetLocalizedName(Texts);

    public static string GetLocalizedName(this TagGroupResource tagGroupResource, LocaDataReader locaDataReader) =>
        GetLocalizedName(tagGroupResource.LocaId, tagGroupResource.Name, locaDataReader);

    public static string GetLocalizedStructureName(this StructureResource structureResource) =>
        structureResource.GetLocalizedStructureName(Texts);

    public static string GetLocalizedStructureName(this StructureResource structureResource, LocaDataReader locaDataReader)
    {
        var fallback = structureResource.GetFallbackName();
        return structureResource.NameLocaId is { } id ? locaDataReader.Tr(id, fallback) : fallback;
    }

    /// <summary>
    /// A structure without a cost yields null here, which does not equal a set currency reference,
    /// so the result is false.
    /// </summary>
    public static bool CostsSoftCurrency(this StructureResource structureResource) =>
        structureResource.Cost?.ResourceRef == Balancing.Singleton<CurrenciesSingleton>().SoftCurrency;

    /// <summary>
    /// Braces mark the text as untranslated: "Structure_Old_Mill" becomes "{Old Mill}". The prefix
    /// is removed before underscores turn into spaces, since it contains an underscore itself and
    /// would no longer match afterwards.
    /// </summary>
    public static string GetFallbackName(this StructureResource structureResource) =>
        string.IsNullOrEmpty(structureResource.Name)
            ? "{No Name}"
            : $"{{{structureResource.Name.Replace(StructurePrefix, "").Replace('_', ' ')}}}";

    /// <summary>
    /// Without an id the plain name is returned unmarked, or "No Name" if that is null too. With an
    /// id, the name between asterisks is the fallback.
    /// </summary>
    private static string GetLocalizedName(string? locaId, string? name, LocaDataReader locaDataReader) =>
        locaId is null ? name ?? "No Name" : locaDataReader.Tr(locaId, $"*{name}*");
}
