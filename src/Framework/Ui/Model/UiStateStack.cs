namespace Korvex.Quendel.UI.UiSystem.Core;

/// <summary>The open states, lowest first.</summary>
public sealed class UiStateStack
{
    private readonly List<IUiState> _states = [];

    public int Count => _states.Count;

    /// <summary>The topmost one.</summary>
    public IUiState? ActiveState => Item(Count - 1);

    /// <summary>Null beyond either end.</summary>
    public IUiState? Item(int index) => index >= 0 && index < Count ? _states[index] : null;

    /// <summary>The topmost one of a class.</summary>
    public T? Get<T>()
        where T : class
    {
        for (var i = Count - 1; i >= 0; i--)
        {
            if (_states[i] is T wanted) return wanted;
        }

        return null;
    }

    public void Add(IUiState state) => _states.Add(state);

    public void Insert(IUiState state, int index) => _states.Insert(index, state);

    public void RemoveRange(int index, int count) => _states.RemoveRange(index, count);

    public bool Remove(IUiState state) => _states.Remove(state);
}
