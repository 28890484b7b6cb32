/*
 * Holds the name, index and type of a table record. Subclasses override CopyData to add their own
 * fields and call it from their copy constructors, so both ways of copying stay alike.
 */
namespace Korvex.Quendel.Core.DataManager;

/// <summary>The default record type of a table. Sorts by name.</summary>
public class StringData : IDataObject, IComparable
{
    private int _index;
    private string _objectName = "";
    private string _type = "";

    public StringData()
    {
    }

    public StringData(int index, string objectName, string type)
    {
        _index = index;
        _objectName = objectName;
        _type = type;
    }

    public StringData(StringData data) => CopyData(data);

    public string? ObjectName
    {
        get => _objectName;
        // Null is stored as an empty string, so comparing and reading need no null case.
        set => _objectName = value ?? "";
    }

    public int Index
    {
        get => _index;
        set => _index = value;
    }

    public string? Type
    {
        get => _type;
        set => _type = value ?? "";
    }

    /// <summary>
    /// Ordinal order is by character code, so "Z" sorts before "a"; null or another type sorts
    /// before this record.
    /// </summary>
    public virtual int CompareTo(object? obj) =>
        obj is StringData other ? string.CompareOrdinal(_objectName, other._objectName) : 1;

    public virtual void CopyData(StringData data)
    {
        _index = data._index;
        _objectName = data._objectName;
        _type = data._type;
    }
}
