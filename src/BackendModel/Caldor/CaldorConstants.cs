namespace Nimbral.Common.Caldor;

/// <summary>Names in the tree of resource files and in the requests that change it.</summary>
public static class CaldorConstants
{
    public const string ResourceExt = ".yaml";
    public const string ResourceMask = "*.yaml";
    public const string IdFieldName = "Id";

    /// <summary>Names of the HTTP headers of requests that change resource files.</summary>
    public static class HeaderConstants
    {
        public const string Author = "x-author";
        public const string Email = "x-email";
        public const string Message = "x-message";
    }
}
