using System.Runtime.InteropServices;

namespace Korvex.Engine.Desktop;

/// <summary>
/// Plays through the sound server of a Linux desktop: PulseAudio, or PipeWire in its place. It reports the server's end, so that
/// another stream can be opened. All calls must come from one thread.
/// </summary>
internal sealed unsafe partial class PulseStream : IDisposable
{
    private const string Library = "libpulse.so.0";
    private const int ContextReady = 4;
    private const int StreamReady = 2;
    private const int FloatSamples = 5;
    private const uint ServersChoice = uint.MaxValue;

    /// <summary>Otherwise the library may start a server itself, for which it copies the game's process.</summary>
    private const int WithoutStartingServer = 1;

    /// <summary>Makes the buffer size the whole delay, with the device's.</summary>
    private const int AdjustLatency = 0x2000;

    private static readonly bool _isInstalled = OperatingSystem.IsLinux() && NativeLibrary.TryLoad(Library, out _);

    private readonly nint _loop;
    private readonly nint _context;
    private nint _stream;

    private PulseStream(string title)
    {
        _loop = NewLoop();
        _context = NewContext(GetLoopFunctions(_loop), title);
    }

    /// <summary>Returns null without a server. Waits for as long as a server hangs.</summary>
    /// <param name="title">Shown in the system's volume mixer.</param>
    /// <param name="bufferFrames">How far the output lags behind. The server asks for more when half of it has been played.</param>
    public static PulseStream? TryOpen(string title, int rate, int channels, int bufferFrames)
    {
        if (!_isInstalled) return null;
        var output = new PulseStream(title);
        if (output.TryConnect() && output.TryStart(title, rate, channels, bufferFrames)) return output;
        output.Dispose();
        return null;
    }

    /// <summary>Waits until the server asks for sound.</summary>
    /// <returns>How many samples it takes; 0 when the connection is lost.</returns>
    public int WaitForRequest()
    {
        while (GetStreamState(_stream) == StreamReady)
        {
            var count = (int)GetRequestedBytes(_stream) / sizeof(float);
            if (count > 0) return count;
            if (!WaitForServer()) break;
        }

        return 0;
    }

    public void Write(ReadOnlySpan<float> samples)
    {
        fixed (float* start = samples) Write(_stream, start, (nuint)(samples.Length * sizeof(float)), 0, 0, 0);
    }

    public void Dispose()
    {
        if (_stream != 0) FreeStream(_stream);
        Disconnect(_context);
        FreeContext(_context);
        FreeLoop(_loop);
    }

    private bool TryConnect()
    {
        if (Connect(_context, 0, WithoutStartingServer, 0) < 0) return false;
        while (GetContextState(_context) < ContextReady)
            if (!WaitForServer()) return false;
        return GetContextState(_context) == ContextReady;
    }

    private bool TryStart(string title, int rate, int channels, int bufferFrames)
    {
        var format = new SampleFormat { Type = FloatSamples, Rate = (uint)rate, Channels = (byte)channels };
        var bytes = (uint)(bufferFrames * channels * sizeof(float));
        var buffer = new BufferSizes { Most = ServersChoice, Target = bytes, Start = ServersChoice, Request = bytes / 2, Recorded = ServersChoice };
        _stream = NewStream(_context, title, &format, 0);
        if (_stream == 0 || Start(_stream, 0, &buffer, AdjustLatency, 0, 0) < 0) return false;
        while (GetStreamState(_stream) < StreamReady)
            if (!WaitForServer()) return false;
        return GetStreamState(_stream) == StreamReady;
    }

    private bool WaitForServer() => Iterate(_loop, 1, 0) >= 0;

    [LibraryImport(Library, EntryPoint = "pa_mainloop_new")]
    private static partial nint NewLoop();

    [LibraryImport(Library, EntryPoint = "pa_mainloop_get_api")]
    private static partial nint GetLoopFunctions(nint loop);

    [LibraryImport(Library, EntryPoint = "pa_mainloop_iterate")]
    private static partial int Iterate(nint loop, int waits, nint result);

    [LibraryImport(Library, EntryPoint = "pa_mainloop_free")]
    private static partial void FreeLoop(nint loop);

    [LibraryImport(Library, EntryPoint = "pa_context_new", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint NewContext(nint loopFunctions, string program);

    [LibraryImport(Library, EntryPoint = "pa_context_connect")]
    private static partial int Connect(nint context, nint server, int flags, nint spawning);

    [LibraryImport(Library, EntryPoint = "pa_context_get_state")]
    private static partial int GetContextState(nint context);

    [LibraryImport(Library, EntryPoint = "pa_context_disconnect")]
    private static partial void Disconnect(nint context);

    [LibraryImport(Library, EntryPoint = "pa_context_unref")]
    private static partial void FreeContext(nint context);

    [LibraryImport(Library, EntryPoint = "pa_stream_new", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint NewStream(nint context, string name, SampleFormat* format, nint channelMap);

    [LibraryImport(Library, EntryPoint = "pa_stream_connect_playback")]
    private static partial int Start(nint stream, nint device, BufferSizes* buffer, int flags, nint volume, nint synchronized);

    [LibraryImport(Library, EntryPoint = "pa_stream_get_state")]
    private static partial int GetStreamState(nint stream);

    [LibraryImport(Library, EntryPoint = "pa_stream_writable_size")]
    private static partial nuint GetRequestedBytes(nint stream);

    [LibraryImport(Library, EntryPoint = "pa_stream_write")]
    private static partial int Write(nint stream, float* samples, nuint bytes, nint free, long offset, int seeking);

    [LibraryImport(Library, EntryPoint = "pa_stream_unref")]
    private static partial void FreeStream(nint stream);

    private struct SampleFormat
    {
        public int Type;
        public uint Rate;
        public byte Channels;
    }

    /// <summary>In bytes.</summary>
    private struct BufferSizes
    {
        public uint Most;
        public uint Target;
        public uint Start;
        public uint Request;
        public uint Recorded;
    }
}
