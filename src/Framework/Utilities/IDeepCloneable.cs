namespace Korvex.Quendel.Core;

/// <summary>Lets authored tables edit a copy of their records; see <c>DeepWorkingCopyCollection</c>.</summary>
public interface IDeepCloneable<out T>
{
    T DeepCopy();
}
