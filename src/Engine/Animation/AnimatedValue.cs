using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Numerics;
using System.Reflection;

namespace Korvex.Engine.Animation;

/// <summary>
/// Compiled accessors that read and write one number of a component without boxing: an authored field, a public property, or a
/// member of either. A number written to a whole vector sets all its elements. Cached per type and path.
/// </summary>
internal sealed class AnimatedValue
{
    private static readonly ConcurrentDictionary<(Type, string), AnimatedValue?> _cache = new();

    private AnimatedValue(Func<object, float> read, Action<object, float> write)
    {
        Read = read;
        Write = write;
    }

    public Func<object, float> Read { get; }

    public Action<object, float> Write { get; }

    /// <summary>Null if the path does not name a numeric member of the type.</summary>
    public static AnimatedValue? Find(Type type, string path) => _cache.GetOrAdd((type, path), static key => Compile(key.Item1, key.Item2));

    private static AnimatedValue? Compile(Type type, string path)
    {
        var names = path.Split('.');
        var chain = new List<MemberInfo>();
        var at = type;
        foreach (var name in names)
        {
            MemberInfo? member = AuthoredType.Of(at).Find(name)?.Info;
            // A record's backing field is read-only, so use its property.
            if (member is FieldInfo { IsInitOnly: true }) member = null;
            member ??= at.GetProperty(name, BindingFlags.Instance | BindingFlags.Public) is { CanRead: true, CanWrite: true } property
                ? property
                : null;
            member ??= at.GetField(name, BindingFlags.Instance | BindingFlags.Public);
            if (member is null) return null;
            chain.Add(member);
            at = TypeOf(member);
        }

        if (!IsNumber(at) && !IsVector(at)) return null;
        var owner = Expression.Parameter(typeof(object));
        var value = Expression.Parameter(typeof(float));
        var typed = Expression.Convert(owner, type);
        Expression read = typed;
        foreach (var member in chain) read = Expression.MakeMemberAccess(read, member);
        if (IsVector(at)) read = Expression.Field(read, "X");
        return new AnimatedValue(
            Expression.Lambda<Func<object, float>>(ToFloat(read), owner).Compile(),
            Expression.Lambda<Action<object, float>>(Assign(typed, chain, 0, value), owner, value).Compile());
    }

    /// <summary>Structs along the path are copied, modified and written back; classes are modified in place.</summary>
    private static Expression Assign(Expression owner, List<MemberInfo> chain, int index, Expression value)
    {
        var member = Expression.MakeMemberAccess(owner, chain[index]);
        if (index == chain.Count - 1) return Expression.Assign(member, FromFloat(value, member.Type));
        if (!member.Type.IsValueType) return Assign(member, chain, index + 1, value);
        var copy = Expression.Variable(member.Type);
        return Expression.Block([copy], Expression.Assign(copy, member), Assign(copy, chain, index + 1, value), Expression.Assign(member, copy));
    }

    private static Expression ToFloat(Expression value) => value.Type == typeof(bool)
        ? Expression.Condition(value, Expression.Constant(1f), Expression.Constant(0f))
        : Expression.Convert(value, typeof(float));

    private static Expression FromFloat(Expression value, Type type)
    {
        if (type == typeof(float)) return value;
        if (type == typeof(bool)) return Expression.GreaterThanOrEqual(value, Expression.Constant(0.5f));
        if (type == typeof(Vector2) || type == typeof(Vector3)) return Expression.New(type.GetConstructor([typeof(float)])!, value);
        if (type == typeof(double)) return Expression.Convert(value, type);
        var rounded = Expression.Call(typeof(MathF), nameof(MathF.Round), null, value);
        return Expression.Convert(Expression.Convert(rounded, typeof(int)), type);
    }

    private static bool IsVector(Type type) => type == typeof(Vector2) || type == typeof(Vector3);

    private static bool IsNumber(Type type) =>
        type == typeof(float) || type == typeof(bool) || type == typeof(int) || type == typeof(double) || type.IsEnum;

    private static Type TypeOf(MemberInfo member) => member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;
}
