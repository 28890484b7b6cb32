namespace Korvex.Quendel.Core;

/// <summary>Supports deep copying.</summary>
public interface IDeepCloneable<out T>
{
    T DeepCopy();
}
