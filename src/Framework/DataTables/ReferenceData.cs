/*
 * Adds an asset GUID, empty until set, to the table record and copies it along with the base
 * fields.
 */
namespace Korvex.Quendel.Core.DataManager;

/// <summary>A record that refers to an asset by its GUID.</summary>
public class ReferenceData : StringData
{
    private string _guid = "";

    public ReferenceData()
    {
    }

    public ReferenceData(int index, string objectName, string guid)
        : base(index, objectName, "") => _guid = guid;

    public ReferenceData(ReferenceData data) => CopyData(data);

    public string Guid
    {
        get => _guid;
        set => _guid = value;
    }

    public override void CopyData(StringData data)
    {
        base.CopyData(data);
        // A source without a GUID, such as a plain StringData, leaves the current one unchanged.
        if (data is ReferenceData reference) _guid = reference._guid;
    }
}
