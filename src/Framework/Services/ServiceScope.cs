/*
 * Wraps a string id so that scopes can be compared, hashed and sorted by that text instead of by
 * reference.
 */
namespace Korvex.Library.Component.ServiceLocator;

/// <summary>Identifies a group of services with a shared lifetime, usually that of one game area.</summary>
public class ServiceScope : IEquatable<ServiceScope>, IComparable
{
    private readonly string _id;

    public ServiceScope(string id) => _id = id;

    /// <summary>
    /// With null on either side, the result is true only if both are null; otherwise the ids
    /// decide.
    /// </summary>
    public static bool operator ==(ServiceScope? left, ServiceScope? right) =>
        left is null || right is null ? ReferenceEquals(left, right) : left._id == right._id;

    public static bool operator !=(ServiceScope? left, ServiceScope? right) => !(left == right);

    public override bool Equals(object? obj) =>
        ReferenceEquals(this, obj) || (obj is ServiceScope other && other.GetType() == GetType() && _id == other._id);

    public override int GetHashCode() => _id.GetHashCode();

    public virtual bool Equals(ServiceScope? other) => other is not null && _id == other._id;

    public virtual int CompareTo(object? obj)
    {
        // Null sorts before every scope.
        if (obj is null) return 1;
        if (ReferenceEquals(this, obj)) return 0;
        if (obj is not ServiceScope other) throw new ArgumentException("Object must be of type ServiceScope");
        // Ordinal order goes by character code and ignores culture, so "B" (66) sorts before "a"
        // (97).
        return string.CompareOrdinal(_id, other._id);
    }

    public override string ToString() => _id;
}
