using System.Buffers;
using Microsoft.AspNetCore.Http;
using Nimbral.Common.Exceptions;

namespace Korvex.LocalServices.Http;

/// <summary>Reads what a client sends, up to a limit.</summary>
internal static class RequestBody
{
    /// <summary>
    /// A longer body is read to its end and dropped before it is refused: a client that is still sending would otherwise
    /// take the refusal for a broken connection.
    /// </summary>
    public static async Task<byte[]> Read(HttpRequest request, int longest)
    {
        if (request.ContentLength is 0 || (request.ContentLength is null && request.Headers.TransferEncoding.Count == 0))
            return [];

        var piece = ArrayPool<byte>.Shared.Rent(64 << 10);
        try
        {
            using var body = new MemoryStream((int)Math.Min(request.ContentLength ?? 0, longest));
            var length = 0L;
            for (int count; (count = await request.Body.ReadAsync(piece).ConfigureAwait(false)) > 0;)
            {
                length += count;
                if (length <= longest) body.Write(piece, 0, count);
            }

            return length <= longest ? body.ToArray() : throw new NimbralException(1, 413, "The request is too large");
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(piece);
        }
    }
}
