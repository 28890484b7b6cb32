namespace ZRQ;

public static partial class SDK
{
    /// <summary>The outcome of an SDK operation. Network, platform and disk failures are reported here instead of thrown.</summary>
    public class Result
    {
        public Result() { }

        public Result(Result other)
        {
            RequestId = other.RequestId;
            Success = other.Success;
            Error = other.Error;
        }

        /// <summary>The platform's id of the request, when it sent one.</summary>
        public string? RequestId { get; set; }

        public bool Success { get; set; }

        /// <summary>Null on success.</summary>
        public Error? Error { get; set; }
    }

    /// <summary>Copies an outcome into a feature's result type, whose own members keep their initial values.</summary>
    public static T CastResult<T>(Result result) where T : Result, new() =>
        new() { RequestId = result.RequestId, Success = result.Success, Error = result.Error };
}
