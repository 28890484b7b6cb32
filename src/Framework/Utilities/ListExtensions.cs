using Korvex.Engine;

namespace Korvex.Quendel.Core.Extensions;

/// <summary>Shuffles and deep-copies lists.</summary>
public static class ListExtensions
{
    /// <summary>Shuffles in place with the shared random number generator.</summary>
    public static void Shuffle<T>(this IList<T> list)
    {
        for (var n = list.Count; n > 1;)
        {
            var k = GlobalRandom.Range(0, n);
            n--;
            (list[k], list[n]) = (list[n], list[k]);
        }
    }

    /// <summary>A list of the same class with a clone of each element.</summary>
    public static IList<T> Clone<T>(this IList<T> listToClone)
        where T : ICloneable
    {
        var copy = (IList<T>)Activator.CreateInstance(listToClone.GetType())!;
        foreach (var element in listToClone) copy.Add((T)element.Clone());
        return copy;
    }
}
