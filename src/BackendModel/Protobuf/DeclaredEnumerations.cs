using System.Collections;
using System.Collections.Concurrent;
using System.Net;
using System.Reflection;
using ProtoBuf;

namespace Nimbral.Common.Protobuf;

/// <summary>
/// Rejects messages that contain an undefined enum value. The serializer accepts any number, and an unknown state would
/// otherwise fail far from its source.
/// </summary>
internal static class DeclaredEnumerations
{
    private static readonly ConcurrentDictionary<Type, PropertyInfo[]> _properties = new();

    public static void Check(object record)
    {
        // Most types contain no enum at any depth, so checking a whole balancing response is cheap.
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

        // A base class or interface may hold any subtype, which is known only at run time.
        return !type.IsSealed || Members(type).Any(property => MayHoldEnumeration(property.PropertyType, seen));
    }

    private static IEnumerable<PropertyInfo> Members(Type type) =>
        type.GetProperties(BindingFlags.Public | BindingFlags.Instance)
            .Where(property => property.IsDefined(typeof(ProtoMemberAttribute), inherit: false));
}
