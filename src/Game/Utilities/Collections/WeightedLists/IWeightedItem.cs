namespace Korvex.Vantor.Utilities.WeightedLists;

/// <summary>Lets a <see cref="RandomWeightedList{T}"/> pick its items at random by weight. Not used by the game.</summary>
public interface IWeightedItem
{
    int Weight { get; }

    /// <summary>Items with the same id are blocked together.</summary>
    string Id { get; }
}
