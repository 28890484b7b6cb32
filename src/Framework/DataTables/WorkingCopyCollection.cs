namespace Korvex.Quendel.Core.DataManager;

/// <summary>A list that is edited on a copy and applied back. Copy and list share their elements.</summary>
public class WorkingCopyCollection<T>
{
    private List<T>? _data;
    private List<T>? _workingCopy;

    public List<T>? Data
    {
        get => _data;
        set => _data = value;
    }

    /// <summary>Created on first access.</summary>
    public List<T> WorkingCopy
    {
        get
        {
            if (_workingCopy is null) CreateWorkingCopy();
            return _workingCopy!;
        }
        set => _workingCopy = value;
    }

    public void CreateWorkingCopy() => _workingCopy = _data is null ? [] : _data.ConvertAll(GetWorkCopy);

    public void Apply() => _data = WorkingCopy.ConvertAll(GetDataCopy);

    public void Revert() => CreateWorkingCopy();

    protected virtual T GetWorkCopy(T element) => element;

    protected virtual T GetDataCopy(T element) => element;
}
