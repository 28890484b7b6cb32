using Korvex.Vantor.System.Persistence.Model;
using Korvex.Vantor.Utilities.Serialization;

namespace Korvex.Vantor.System.Persistence;

/// <summary>The root data models of the game areas. Paths are below the folder that the game may write.</summary>
public sealed class RuntimeDataCache : DataCache<IGameAreaModel>
{
    public T GetModel<T>()
        where T : class, IGameAreaModel =>
        Get<T>() ?? throw new ArgumentException($"IGameAreaModel '{typeof(T).FullName}' is not registered");

    /// <summary>Keeps what it read. False when there is no such file, or nothing in it.</summary>
    public bool TryLoadModel<T>(string path, out T? model)
        where T : class, IGameAreaModel
    {
        if (!SerializationUtils.TryDeserializeFromPersistentDataPath(path, out model)) return false;
        Add(model!);
        return true;
    }

    public void PersistModel<T>(string path)
        where T : class, IGameAreaModel =>
        SerializationUtils.SerializeToPersistentDataPath(GetModel<T>(), path);

    public string SerializeModelToString<T>()
        where T : class, IGameAreaModel =>
        SerializationUtils.SerializeToString(GetModel<T>());
}
