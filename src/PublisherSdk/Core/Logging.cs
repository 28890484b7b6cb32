namespace ZRQ;

public static partial class SDK
{
    /// <summary>The severity of a log line, lowest first. <see cref="L9_None"/> is never written and, as a setting, silences the log.</summary>
    public enum LogLevel { L0_Info = 0, L1_Debug = 1, L2_Warning = 2, L3_Error = 3, L4_Fatal = 4, L9_None = 999 }

    /// <summary>Receives the SDK's log lines. Streamed transfers call it from worker threads.</summary>
    public delegate void Logger(string message, LogLevel level);

    /// <summary>The level tags of the engine log, indexed by level.</summary>
    public static IReadOnlyList<string> LogNames { get; } = ["L0_Info___", "L1_Debug__", "L2_Warning", "L3_Error__", "L4_Fatal__"];

    /// <summary>A chain of correlation ids that prefixes the log lines of one call. Each nested operation adds an id.</summary>
    public sealed class FlowData
    {
        private const int IdLength = 4;

        private readonly List<string> _identifiers;

        public FlowData() : this(parent: null) { }

        public FlowData(string id) : this(null, id) { }

        public FlowData(FlowData? parent) : this(parent, GenerateLogId(IdLength)) { }

        public FlowData(FlowData? parent, string id)
        {
            _identifiers = parent is null ? [] : [.. parent._identifiers];
            PushId(id);
        }

        /// <summary>The ids in brackets, oldest first, such as [1A2B][03FF].</summary>
        public string Id { get; private set; } = "";

        /// <summary><see cref="Id"/> followed by a new id; this flow does not change.</summary>
        public string ChildId => $"{Id}[{GenerateLogId(IdLength)}]";

        public void PushId() => PushId(GenerateLogId(IdLength));

        public void PushId(string id)
        {
            _identifiers.Add(id);
            RebuildId();
        }

        public void PopId()
        {
            if (_identifiers.Count == 0) return;
            _identifiers.RemoveAt(_identifiers.Count - 1);
            RebuildId();
        }

        private void RebuildId() => Id = string.Concat(_identifiers.Select(id => $"[{id}]"));
    }
}
