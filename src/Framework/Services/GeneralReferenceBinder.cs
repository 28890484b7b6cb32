using Korvex.Quendel.Core.Logging;

namespace Korvex.Library.Utils;

/// <summary>Keeps one value for each type under which it was bound; the base of the game's registries.</summary>
public abstract class GeneralReferenceBinder<TCacheType>
    where TCacheType : class, IDisposable
{
    private readonly Dictionary<Type, TCacheType?> _referenceContainer = [];

    /// <summary>Called before a value replaces another one of the same type.</summary>
    protected abstract void WarnActionOnInsert(Type type);

    protected virtual void ReportFailedDispose(Type type, Exception exception) =>
        QuendelLogger.Instance.Error(exception, "Disposing {0} failed", type.FullName);

    protected TCacheType? GetClass(Type type) => _referenceContainer.GetValueOrDefault(type);

    protected T? GetClass<T>()
        where T : class, TCacheType =>
        (T?)GetClass(typeof(T));

    protected void SetClass<T>(T cacheObject)
        where T : class, TCacheType =>
        SetClass(typeof(T), cacheObject);

    protected void SetClass(Type index, TCacheType? cacheObject)
    {
        if (_referenceContainer.ContainsKey(index)) WarnActionOnInsert(index);
        _referenceContainer[index] = cacheObject;
    }

    protected void RemoveClass<T>()
        where T : class, TCacheType =>
        _referenceContainer.Remove(typeof(T));

    /// <summary>
    /// Disposes each value once per binding. An exception is logged and the rest are still disposed, so that a soft reset
    /// always completes.
    /// </summary>
    protected void RemoveAllBindings()
    {
        // Iterate a copy, because a service may touch the registry while it is torn down.
        foreach (var (type, value) in _referenceContainer.ToArray())
        {
            try
            {
                value?.Dispose();
            }
            catch (Exception exception)
            {
                ReportFailedDispose(type, exception);
            }
        }

        _referenceContainer.Clear();
    }
}
