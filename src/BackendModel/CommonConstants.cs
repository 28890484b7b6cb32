namespace Nimbral.Common;

/// <summary>Media types, and the keys of per-request context items.</summary>
public static class CommonConstants
{
    /// <summary>Values of the Content-Type header.</summary>
    public static class MimeType
    {
        public const string Json = "application/json";
        public const string Msgpack = "application/x-msgpack";
        public const string Stream = "application/octet-stream";
        public const string FormData = "multipart/form-data";
        public const string ImageJpg = "image/jpg";
        public const string Protobuf = "application/x-protobuf";
        public const string ClientActions = "application/x-client-actions-json";
        public const string WwwFormUrlEncoded = "application/x-www-form-urlencoded";
    }

    /// <summary>Keys of per-request context items. Not used by the game.</summary>
    public static class ContextObjects
    {
        public const string InputObject = "input-object";
        public const string OutputObject = "output-object";
        public const string Exception = "exception";
    }
}
