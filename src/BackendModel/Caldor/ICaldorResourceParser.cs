using System.Reflection;
using Nimbral.Common.Balancing.Model;

namespace Nimbral.Common.Caldor;

/// <summary>Creates typed resources from raw file data.</summary>
public interface ICaldorResourceParser
{
    /// <summary>Null when no known class has the resource's type name.</summary>
    AbstractResource? ParseResource(CaldorResource resource);

    /// <summary>Adds the resource classes of another assembly.</summary>
    void IncludeMapping(Assembly assembly);
}
