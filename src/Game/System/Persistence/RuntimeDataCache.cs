using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.System.Persistence.Model;
using Korvex.Vantor.Utilities.Serialization;

namespace Korvex.Vantor.System.Persistence;

/// <summary>The root data models of the game areas. Paths are relative to the writable data folder.</summary>
public sealed class RuntimeDataCache : DataCache<IGameAreaModel>
{
    public T GetModel<T>()
        where T : class, IGameAreaModel =>
        Get<T>() ?? throw new ArgumentException($"IGameAreaModel '{typeof(T).FullName}' is not registered");

    /// <summary>
    /// Reads a model and caches it. False when the file is missing or empty. A damaged file is renamed, so that it neither
    /// blocks the area nor is overwritten by the next save.
    /// </summary>
    public bool TryLoadModel<T>(string path, out T? model)
        where T : class, IGameAreaModel
    {
        model = null;
        var file = new FileInfo(Machine.Folders.InPersistent(path));
        if (!file.Exists || file.Length == 0) return false;
        try
        {
            if (!SerializationUtils.TryDeserializeFromPersistentDataPath(path, out model))
                throw new InvalidDataException("The file contains no model.");
        }
        catch (Exception exception) when (exception is not (IOException or UnauthorizedAccessException))
        {
            SafeFile.SetAside(file.FullName, exception.GetBaseException().Message);
            LoadingNotices.Current.ReportDamagedDesign();
            model = null;
            return false;
        }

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
