namespace Nimbral.Common;

/// <summary>A value that can stand in a route.</summary>
public interface INimbralParam
{
    string ToNimbralString();
}
