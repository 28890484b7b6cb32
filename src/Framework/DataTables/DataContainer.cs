using System.Diagnostics.CodeAnalysis;
using Korvex.Engine.Assets;

namespace Korvex.Quendel.Core.DataManager;

/// <summary>
/// Base of hand-authored tables: looks up records by name and keeps a working copy for editing. For duplicate names the
/// first record wins; the name index is not updated after renames.
/// </summary>
public abstract class DataContainer<T> : DataAsset
    where T : class, IDataObject
{
    private Dictionary<string, T>? _dataDictionary;

    /// <summary>The authored records.</summary>
    public abstract List<T>? DataCollection { get; set; }

    /// <summary>The copy being edited.</summary>
    public abstract List<T>? WorkingCopyCollection { get; set; }

    private Dictionary<string, T> RecordsByName => _dataDictionary ??= IndexByName();

    public bool Contains(string identifier) => RecordsByName.ContainsKey(identifier);

    public bool TryGetData(string identifier, [NotNullWhen(true)] out T? data) =>
        RecordsByName.TryGetValue(identifier, out data);

    public virtual void CreateWorkingCopy() =>
        WorkingCopyCollection = DataCollection is null ? [] : DataCollection.ConvertAll(CreateDataCopy);

    public virtual void Revert() => CreateWorkingCopy();

    public virtual void Save()
    {
    }

    /// <summary>Copies a record through its class's copy constructor.</summary>
    protected virtual T CreateDataCopy(object record) => (T)Activator.CreateInstance(record.GetType(), record)!;

    private Dictionary<string, T> IndexByName()
    {
        var index = new Dictionary<string, T>();
        foreach (var record in DataCollection ?? []) index.TryAdd(record.ObjectName ?? "", record);
        return index;
    }
}
