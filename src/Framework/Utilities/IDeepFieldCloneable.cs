namespace Korvex.Quendel.Core;

/// <summary>Can take over deep copies of another object's fields.</summary>
public interface IDeepFieldCloneable<in T>
{
    void DeepCopyFields(T other);
}
