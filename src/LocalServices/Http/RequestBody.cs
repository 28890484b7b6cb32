using System.Buffers;
using Microsoft.AspNetCore.Http;
using Nimbral.Common.Exceptions;

namespace Korvex.LocalServices.Http;

/// <summary>Reads a request body up to a size limit.</summary>
internal static class RequestBody
{
    /// <summary>
    /// An oversized body is drained before it is rejected; otherwise a client that is still sending would see a broken connection
    /// instead of the error.
    /// </summary>
    public static async Task<byte[]> Read(HttpRequest request, int maxBytes)
    {
        if (request.ContentLength is 0 || (request.ContentLength is null && request.Headers.TransferEncoding.Count == 0))
            return [];

        var buffer = ArrayPool<byte>.Shared.Rent(64 << 10);
        try
        {
            using var body = new MemoryStream((int)Math.Min(request.ContentLength ?? 0, maxBytes));
            var length = 0L;
            for (int count; (count = await request.Body.ReadAsync(buffer).ConfigureAwait(false)) > 0;)
            {
                length += count;
                if (length <= maxBytes) body.Write(buffer, 0, count);
            }

            return length <= maxBytes ? body.ToArray() : throw new NimbralException(1, 413, "The request is too large");
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(buffer);
        }
    }
}
