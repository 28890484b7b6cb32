namespace Nimbral.Common;

/// <summary>A value that can be used as a route parameter.</summary>
public interface INimbralParam
{
    string ToNimbralString();
}
