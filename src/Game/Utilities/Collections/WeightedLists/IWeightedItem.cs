namespace Korvex.Vantor.Utilities.WeightedLists;

/// <summary>An item for weighted random selection.</summary>
public interface IWeightedItem
{
    int Weight { get; }

    /// <summary>Items with the same id are blocked together.</summary>
    string Id { get; }
}
