namespace Korvex.Quendel.Core;

/// <summary>Can deep-copy another object's fields into its own.</summary>
public interface IDeepFieldCloneable<in T>
{
    void DeepCopyFields(T other);
}
