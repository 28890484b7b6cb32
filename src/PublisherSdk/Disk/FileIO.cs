/*
 * Performs the SDK's file operations through a replaceable IDiskIO and reports the outcome as a
 * FileIOStatus. A typical call passes through RunLocked, which takes the path's lock, inside Run,
 * which turns an exception into a logged failure whose code Classify picks. The stream factories
 * and the list methods skip the lock. Because the locks are not re-entrant, an action given to
 * RunLocked may use the stream factories but must not call a locked method for the same path, or
 * it would wait for itself.
 */
using System.Security;
using System.Text;

namespace ZRQ;

public static partial class SDK
{
    /// <summary>The SDK's disk layer. Methods that return a status never throw, and block while another operation holds the path's lock.</summary>
    public sealed partial class FileIO(InternalContext context, string? persistentDataPath)
    {
        /// <summary>Why a file operation failed.</summary>
        public enum DiskIOError { IOError = 0, OutOfSpace = 1, NotAllowed = 2, FileNotFound = 3, Error = 4 }

        private enum Operation { Read, Write, Manage }

        public IDiskIO DiskIO { get; set; } = new DiskIODefault();

        /// <summary>
        /// Only permission and space problems keep their own code; a missing file becomes
        /// FileIOError, so check for FileNotFound before converting.
        /// </summary>
        public static Error.InternalError ConvertInternalFileError(DiskIOError error) => error switch
        {
            DiskIOError.NotAllowed => Error.InternalError.DiskPermissionError,
            DiskIOError.OutOfSpace => Error.InternalError.DiskFullError,
            _ => Error.InternalError.FileIOError,
        };

        public bool PathExists(string path) => DiskIO.PathExists(path);

        /// <summary>Returns null for a missing file. Like the other stream methods it takes no lock and may throw.</summary>
        public Stream? CreateReadStream(string path, FlowData? flow = null)
        {
            // Null rather than an exception is what lets ReadText report FileNotFound. A
            // FileNotFoundException would be classified as IOError, and TokenProtector would then
            // refuse to create its first key.
            if (!PathExists(path)) return null;
            context.Log($"Reading file '{path}' from disk", LogLevel.L1_Debug, flow);
            return DiskIO.CreateFileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read);
        }

        /// <summary>Creates the folder if needed. The file changes only when the stream is committed.</summary>
        public AtomicFileStream CreateWriteStream(string path, FlowData? flow = null)
        {
            // A bare file name gives an empty folder and a root gives null; neither needs
            // creating.
            if (Path.GetDirectoryName(path) is { Length: > 0 } folder) DiskIO.CreateDirectory(folder);
            return new AtomicFileStream(DiskIO, path);
        }

        /// <summary>Returns null for a missing file.</summary>
        public Stream? CreateAppendStream(string path, FlowData? flow = null) =>
            PathExists(path) ? DiskIO.CreateFileStream(path, FileMode.Append, FileAccess.Write, FileShare.Read) : null;

        public FileIOStatus ReadText(FilePath file, out string? text, FlowData? flow = null) => ReadText(GetPath(file), out text, flow);

        public FileIOStatus ReadText(string path, out string? text, FlowData? flow = null)
        {
            string? content = null;
            var status = RunLocked(path, Operation.Read, flow, () =>
            {
                if (CreateReadStream(path, flow) is not { } stream) return;
                using var reader = new StreamReader(stream);
                content = reader.ReadToEnd();
            });
            text = content;
            // Null content after a success means the file was missing. An empty file gives an
            // empty string and stays a success.
            return status.Success && text is null ? Failure(DiskIOError.FileNotFound, "Path do not exist") : status;
        }

        public FileIOStatus ReadJSON<T>(FilePath file, out T? json, FlowData? flow = null) where T : class =>
            ReadAndParse(GetPath(file), out json, flow);

        /// <summary>Reads a file below the root. An empty file succeeds with a null object.</summary>
        public FileIOStatus ReadJSON<T>(string path, out T? json, FlowData? flow = null) where T : class
        {
            json = null;
            // Resolving inside Run turns the ArgumentException for a path outside the root into a
            // failed status. The absolute result then also serves as the lock key.
            var status = Run(Operation.Read, flow, () => path = GetPath(path));
            return status.Success ? ReadAndParse(path, out json, flow) : status;
        }

        /// <summary>Replaces the file with the whole stream. After a failure or a crash the file keeps its old content.</summary>
        public FileIOStatus Write(string path, Stream data, FlowData? flow = null)
        {
            context.Log($"Writing file '{path}' to disk", LogLevel.L1_Debug, flow);
            return RunLocked(path, Operation.Write, null, () =>
            {
                using var file = CreateWriteStream(path, flow);
                // The caller keeps ownership of the stream, which must be seekable: it is rewound
                // so that all of it is written, wherever its position was.
                data.Position = 0;
                data.CopyTo(file);
                // Must come last. If the copy throws, the stream is disposed uncommitted and the
                // target stays as it was.
                file.Commit();
            });
        }

        public FileIOStatus Write(FilePath file, string text, FlowData? flow = null) => Write(GetPath(file), ToStream(text), flow);

        public FileIOStatus WriteJSON(FilePath file, object value, FlowData? flow = null) => WriteJSON(GetPath(file), value, flow);

        public FileIOStatus WriteJSON(string path, object value, FlowData? flow = null) => Write(path, ToStream(Json.Write(value)), flow);

        /// <summary>Appends the whole stream to a file, which must exist.</summary>
        public FileIOStatus Append(string path, Stream data, FlowData? flow = null)
        {
            context.Log($"Appending to file '{path}' on disk", LogLevel.L1_Debug, flow);
            return RunLocked(path, Operation.Write, null, () =>
            {
                // The exception makes Run report a missing file as Error, not FileNotFound. For an
                // existing file the bytes go straight into it, without the commit step that Write
                // has.
                using var file = CreateAppendStream(path, flow) ?? throw new InvalidOperationException($"Cannot append to the missing file '{path}'.");
                data.Position = 0;
                data.CopyTo(file);
            });
        }

        public FileIOStatus Append(FilePath file, string text, FlowData? flow = null) => Append(GetPath(file), ToStream(text), flow);

        public FileIOStatus Delete(FilePath file) => Delete(GetPath(file));

        public FileIOStatus Delete(string path) => RunLocked(path, Operation.Manage, null, () => DiskIO.Delete(path));

        public FileIOStatus DeleteDirectory(string path, bool recursive) =>
            RunLocked(path, Operation.Manage, null, () => DiskIO.DeleteDirectory(path, recursive));

        public FileIOStatus CreateDirectory(string path) => RunLocked(path, Operation.Manage, null, () => DiskIO.CreateDirectory(path));

        /// <summary>Locks only the source path.</summary>
        public FileIOStatus Move(string sourcePath, string targetPath) =>
            RunLocked(sourcePath, Operation.Manage, null, () => DiskIO.Move(sourcePath, targetPath));

        /// <summary>Atomically moves a file over another one. Locks only the target path.</summary>
        public FileIOStatus Replace(string sourcePath, string targetPath) =>
            RunLocked(targetPath, Operation.Manage, null, () => DiskIO.Replace(sourcePath, targetPath));

        public FileIOStatus ListDirectories(string path, out List<string> list) => List(() => DiskIO.ListDirectories(path), out list);

        /// <summary>Omits the temporary files of unfinished writes.</summary>
        public FileIOStatus ListFiles(string path, out List<string> list) =>
            List(() => DiskIO.ListFiles(path).FindAll(file => !file.EndsWith(AtomicFileStream.TemporarySuffix, StringComparison.Ordinal)), out list);

        /// <summary>Recognizes a full disk or an exceeded quota. On Unix the HResult is the raw errno.</summary>
        internal static bool IsDiskFull(Exception exception)
        {
            const uint handleDiskFull = 0x80070027, diskFull = 0x80070070, enospc = 28;
            var edquot = OperatingSystem.IsLinux() ? 122u : 69u;
            // HResult is a signed int, so a full Windows disk arrives as -2147024784; the
            // unchecked cast turns it into 0x80070070 for the comparison.
            var code = unchecked((uint)exception.HResult);
            return exception is IOException && (code is handleDiskFull or diskFull or enospc || code == edquot);
        }

        /// <summary>
        /// Encodes without a byte order mark, so appended text puts no stray mark in the middle of
        /// a file.
        /// </summary>
        private static MemoryStream ToStream(string text) => new(Encoding.UTF8.GetBytes(text));

        private static FileIOStatus Failure(DiskIOError code, string message) => new() { ErrorCode = code, Message = message };

        /// <summary>
        /// The order of the arms matters: a full disk also raises an IOException, so its arm must
        /// precede the general one. A full disk during Write gives OutOfSpace, but during Manage
        /// IOError. An UnauthorizedAccessException while reading matches no specific arm and
        /// becomes Error. FileNotFound is not produced here; ReadText sets it.
        /// </summary>
        private static DiskIOError Classify(Operation operation, Exception exception) => (operation, exception) switch
        {
            (Operation.Read, OutOfMemoryException) => DiskIOError.OutOfSpace,
            (Operation.Write, _) when IsDiskFull(exception) => DiskIOError.OutOfSpace,
            (_, IOException) => DiskIOError.IOError,
            (Operation.Write, NotSupportedException or SecurityException) => DiskIOError.NotAllowed,
            (Operation.Write or Operation.Manage, UnauthorizedAccessException) => DiskIOError.NotAllowed,
            _ => DiskIOError.Error,
        };

        internal FileIOStatus ReadAndParse<T>(string path, out T? json, FlowData? flow) where T : class
        {
            T? parsed = null;
            var status = ReadText(path, out var text, flow);
            // Parsing happens after the lock is released, in its own Run, so bad JSON yields Error
            // instead of an exception. For missing or empty text the status of ReadText stands and
            // the object is null.
            if (!string.IsNullOrEmpty(text)) status = Run(Operation.Read, flow, () => parsed = Parse<T>(path, text));
            json = parsed;
            return status;
        }

        private static T? Parse<T>(string path, string text)
        {
            // The JSON exception must not be attached as an inner exception either, because Run
            // logs the whole exception text.
            try
            {
                return Json.Read<T>(text);
            }
            catch (Newtonsoft.Json.JsonException)
            {
                // The parser's message is dropped because it may quote the file, and the session file can hold plain tokens.
                throw new FormatException($"'{path}' does not hold valid JSON for {typeof(T).Name}.");
            }
        }

        private FileIOStatus List(Func<List<string>> query, out List<string> list)
        {
            // Starts empty so that a failed query hands the caller an empty list, not null.
            List<string> found = [];
            var status = Run(Operation.Manage, null, () => found = query());
            list = found;
            return status;
        }

        private FileIOStatus RunLocked(string path, Operation operation, FlowData? flow, Action action) => Run(operation, flow, () =>
        {
            // The lock is keyed by the exact string, so callers should pass the form GetPath
            // returns; another spelling of the same path would get a different lock.
            var pathLock = InternalContext.DiskFileLocks.FetchLock(path);
            // Waiting before the try keeps the finally from releasing a lock that was not
            // obtained.
            pathLock.Wait();
            try
            {
                action();
            }
            finally
            {
                // Released even when the action throws, or later operations on the path would
                // block for good.
                pathLock.Release();
            }
        });

        private FileIOStatus Run(Operation operation, FlowData? flow, Action action)
        {
            try
            {
                action();
                return new FileIOStatus { Success = true };
            }
            catch (Exception exception)
            {
                var code = Classify(operation, exception);
                // Unclassified failures of reads and management calls are logged as warnings;
                // failed writes and the recognized codes count as errors. A denied read is a
                // warning, a denied write an error.
                var isWarning = code == DiskIOError.Error && operation != Operation.Write;
                context.Log(exception.ToString(), isWarning ? LogLevel.L2_Warning : LogLevel.L3_Error, flow);
                return Failure(code, exception.Message);
            }
        }

        /// <summary>The outcome of a file operation.</summary>
        public sealed class FileIOStatus
        {
            public bool Success { get; init; }

            /// <summary>Meaningful only after a failure.</summary>
            public DiskIOError ErrorCode { get; init; }

            public string? Message { get; init; }
        }
    }
}
