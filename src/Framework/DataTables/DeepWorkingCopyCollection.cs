namespace Korvex.Quendel.Core.DataManager;

/// <summary>A working copy whose elements are deep copies.</summary>
public class DeepWorkingCopyCollection<T> : WorkingCopyCollection<T>
    where T : ICloneable
{
    protected override T GetWorkCopy(T element) => (T)element.Clone();

    protected override T GetDataCopy(T element) => (T)element.Clone();
}
