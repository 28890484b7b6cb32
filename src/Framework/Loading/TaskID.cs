namespace Korvex.Library.Component.TaskDependency;

/// <summary>Identifies a <see cref="Task"/>. Ids with the same string are equal, even across derived classes.</summary>
public class TaskID : IEquatable<TaskID>, IComparable
{
    public TaskID(string id) => ID = id;

    public string ID { get; }

    public static bool operator ==(TaskID? left, TaskID? right) =>
        left is null || right is null ? ReferenceEquals(left, right) : left.ID == right.ID;

    public static bool operator !=(TaskID? left, TaskID? right) => !(left == right);

    public bool Equals(TaskID? other) => other is not null && ID == other.ID;

    /// <summary>Unlike the typed overload, this one distinguishes a derived id class from its base.</summary>
    public override bool Equals(object? obj) =>
        ReferenceEquals(this, obj) || (obj is TaskID other && other.GetType() == GetType() && ID == other.ID);

    public override int GetHashCode() => ID.GetHashCode();

    public int CompareTo(object? obj)
    {
        if (ReferenceEquals(this, obj)) return 0;
        return obj is TaskID other ? string.CompareOrdinal(ID, other.ID) : 1;
    }

    public override string ToString() => ID;
}
