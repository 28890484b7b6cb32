/*
 * Sends metric batches over UDP and IPv4. The constructor resolves the host once, and the base
 * class then calls SendBytes with the joined lines. Success means only that the system took the
 * datagram, not that it arrived.
 */
using System.Net;
using System.Net.Sockets;
using Korvex.Library.Logging;

namespace Korvex.Library.Metrics.InfluxDB.Udp;

/// <summary>Sends each batch as one datagram. If the host cannot be resolved at construction, every send fails.</summary>
public sealed class InfluxDBDataSenderUDP : InfluxDBDataSenderBase
{
    private readonly Socket _socket = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp) { Blocking = false };
    private readonly IPEndPoint? _endpoint;

    public InfluxDBDataSenderUDP(string ipAddress, int port, ILogger logger)
        : base(logger)
    {
        try
        {
            // First throws InvalidOperationException if there is no address; the filter below
            // catches that too, and the endpoint stays null.
            _endpoint = new IPEndPoint(Dns.GetHostAddresses(ipAddress, AddressFamily.InterNetwork).First(), port);
        }
        catch (Exception exception) when (exception is SocketException or ArgumentException or InvalidOperationException)
        {
            logger.Error("Error connecting to InfluxDB endpoint '{0}:{1}': {2}", ipAddress, port, exception);
        }
    }

    protected override bool SendBytes(byte[] bytes)
    {
        if (_endpoint is null || bytes.Length == 0)
        {
            Logger.Error("Unable to send data to InfluxDB endpoint since socket or data is invalid!");
            return false;
        }

        // The socket does not block, so a send that would have to wait throws, and the base class
        // reports it as failed.
        lock (_socket) return _socket.SendTo(bytes, _endpoint) == bytes.Length;
    }

    protected override void Dispose(bool disposing)
    {
        if (!disposing) return;
        // Takes the same lock as SendBytes, so the socket is not disposed in the middle of a send.
        lock (_socket) _socket.Dispose();
    }
}
