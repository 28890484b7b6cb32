using System.Globalization;
using System.Text;

namespace Nimbral.Common;

/// <summary>Appends query parameters to a route.</summary>
public sealed class RouteQueryBuilder(string route)
{
    private readonly StringBuilder _text = new(route);
    private bool _hasParameters;

    /// <summary>Appends a parameter; a null value is written as an empty parameter.</summary>
    public RouteQueryBuilder WithQueryParam(string param, string? value)
    {
        _text.Append(_hasParameters ? '&' : '?').Append(param).Append('=').Append(Uri.EscapeDataString(value ?? ""));
        _hasParameters = true;
        return this;
    }

    public RouteQueryBuilder WithQueryParam(string param, long value) =>
        WithQueryParam(param, value.ToString(CultureInfo.InvariantCulture));

    public RouteQueryBuilder WithQueryParam(string param, INimbralParam value) =>
        WithQueryParam(param, value.ToNimbralString());

    public string Build() => _text.ToString();
}

/// <summary>Starts a <see cref="RouteQueryBuilder"/> on a route, so that calls can be chained.</summary>
public static class RouteUtils
{
    public static RouteQueryBuilder WithQueryParam(this string route, string param, string? value) =>
        new RouteQueryBuilder(route).WithQueryParam(param, value);

    public static RouteQueryBuilder WithQueryParam(this string route, string param, long value) =>
        new RouteQueryBuilder(route).WithQueryParam(param, value);

    public static RouteQueryBuilder WithQueryParam(this string route, string param, INimbralParam value) =>
        new RouteQueryBuilder(route).WithQueryParam(param, value);
}
