using System.ComponentModel.DataAnnotations.Schema;
using System.Linq.Expressions;
using System.Reflection;

namespace Nimbral.Common.Helpers;

/// <summary>Finds the storage name of a record's property. Not used by the game.</summary>
public static class ModelHelper
{
    /// <summary>The name of the property's column annotation, or the property's own name.</summary>
    public static string Prop<T>(Expression<Func<T, object?>> selector)
    {
        var body = selector.Body is UnaryExpression { NodeType: ExpressionType.Convert } conversion
            ? conversion.Operand
            : selector.Body;
        if (body is not MemberExpression { Member: PropertyInfo property })
            throw new ArgumentException($"'{selector}' does not select a property", nameof(selector));

        return property.GetCustomAttribute<ColumnAttribute>()?.Name ?? property.Name;
    }
}
