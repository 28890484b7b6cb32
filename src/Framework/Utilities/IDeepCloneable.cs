namespace Korvex.Quendel.Core;

/// <summary>Can be copied with all that it holds.</summary>
public interface IDeepCloneable<out T>
{
    T DeepCopy();
}
