namespace Korvex.Vantor.Utilities.WeightedLists;

/// <summary>Something that is picked more often the more it weighs.</summary>
public interface IWeightedItem
{
    int Weight { get; }

    /// <summary>Items with the same id are blocked together.</summary>
    string Id { get; }
}
