using System.Reflection;
using Nimbral.Common.Balancing.Model;

namespace Nimbral.Common.Caldor;

/// <summary>Makes resources of their classes from what their files say.</summary>
public interface ICaldorResourceParser
{
    /// <summary>Null when no known class has the resource's type name.</summary>
    AbstractResource? ParseResource(CaldorResource resource);

    /// <summary>Adds the resource classes of a further library.</summary>
    void IncludeMapping(Assembly assembly);
}
