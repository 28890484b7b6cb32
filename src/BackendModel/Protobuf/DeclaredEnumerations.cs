using System.Collections;
using System.Collections.Concurrent;
using System.Net;
using System.Reflection;
using ProtoBuf;

namespace Nimbral.Common.Protobuf;

/// <summary>
/// Refuses records that hold an enumeration number nobody declared. The serializer itself lets every number through,
/// and a state that no code knows would then travel far before it does harm.
/// </summary>
internal static class DeclaredEnumerations
{
    private static readonly ConcurrentDictionary<Type, PropertyInfo[]> _properties = new();

    public static void Check(object record)
    {
        // Most records hold no enumeration at any depth, so a whole balancing answer costs little more than a walk.
        foreach (var property in _properties.GetOrAdd(record.GetType(), PropertiesToCheck))
        {
            switch (property.GetValue(record))
            {
                case null:
                    break;
                case Enum value:
                    if (!Enum.IsDefined(value.GetType(), value))
                        throw new ProtoException($"{property.DeclaringType?.Name}.{property.Name}: {value:D} is not declared");
                    break;
                case IDictionary map:
                    CheckAll(map.Values);
                    break;
                case IEnumerable list:
                    CheckAll(list);
                    break;
                case var inner:
                    Check(inner);
                    break;
            }
        }
    }

    private static void CheckAll(IEnumerable records)
    {
        foreach (var record in records)
            Check(record);
    }

    private static PropertyInfo[] PropertiesToCheck(Type type) =>
        [.. Members(type).Where(property => MayHoldEnumeration(property.PropertyType, []))];

    private static bool MayHoldEnumeration(Type type, HashSet<Type> seen)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type.IsEnum)
            return !type.IsDefined(typeof(FlagsAttribute), inherit: false) && type != typeof(HttpStatusCode);
        if (type.IsGenericType && type.IsAssignableTo(typeof(IEnumerable)))
            return MayHoldEnumeration(type.GetGenericArguments()[^1], seen);
        if (!Generator.IsContract(type) || !seen.Add(type)) return false;

        // A base or an interface may stand for a derived record, known only when it is there.
        return !type.IsSealed || Members(type).Any(property => MayHoldEnumeration(property.PropertyType, seen));
    }

    private static IEnumerable<PropertyInfo> Members(Type type) =>
        type.GetProperties(BindingFlags.Public | BindingFlags.Instance)
            .Where(property => property.IsDefined(typeof(ProtoMemberAttribute), inherit: false));
}
