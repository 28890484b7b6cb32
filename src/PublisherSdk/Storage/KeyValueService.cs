namespace ZRQ;

public static partial class SDK
{
    public sealed partial class DataStorage
    {
        /// <summary>Named strings on the platform. A key is a relative URI path, such as "options/volume". Nothing is stored locally.</summary>
        public sealed class KeyValueService(InternalContext context) : Service
        {
            public InternalDataStorage.InternalKeyValueService InternalKeyValue { get; } = new(context);

            public Task<Result.Get> Get(string? key) => InternalKeyValue.Get(key);

            /// <summary>If one key is not stored, the result is a success without any entries.</summary>
            public Task<Result.GetAll> Get(IEnumerable<string?> keys) => InternalKeyValue.Get(keys);

            /// <inheritdoc cref="Get(IEnumerable{string})"/>
            public Task<Result.GetAll> Get(string?[] keys) => InternalKeyValue.Get(keys);

            public Task<Result.GetAll> GetAll() => InternalKeyValue.GetAll();

            public Task<SDK.Result> Set(string? key, string? value) => Set(new Entry(key, value));
            public Task<SDK.Result> Set(Entry entry) => InternalKeyValue.Set([entry]);
            public Task<SDK.Result> Set(IEnumerable<Entry> entries) => InternalKeyValue.Set(entries);
            public Task<SDK.Result> Set(IReadOnlyDictionary<string, string> keyValuePairs) => Set(keyValuePairs.Select(pair => new Entry(pair.Key, pair.Value)));

            public Task<SDK.Result> Delete(string? key) => InternalKeyValue.Delete(key);
            public Task<SDK.Result> Delete(Entry entry) => InternalKeyValue.Delete(entry.Key);
            public Task<SDK.Result> Delete(string?[] keys) => InternalKeyValue.Delete(keys);
            public Task<SDK.Result> Delete(IEnumerable<Entry> entries) => InternalKeyValue.Delete(entries);
            public Task<SDK.Result> DeleteAll() => InternalKeyValue.DeleteAll();

            /// <summary>One pair. The platform sets the timestamp, which is passed on unparsed.</summary>
            public sealed class Entry(string? key, string? value = null, string? timestamp = null)
            {
                public string? Key { get; set; } = key;
                public string? Value { get; set; } = value;
                public string? Timestamp { get; set; } = timestamp;
            }

            /// <summary>The results of the read operations.</summary>
            public static class Result
            {
                /// <summary>One pair.</summary>
                public sealed class Get : SDK.Result
                {
                    /// <summary>Null when the key is not stored.</summary>
                    public Entry? Entry { get; set; }
                }

                /// <summary>Several pairs.</summary>
                public sealed class GetAll : SDK.Result
                {
                    /// <summary>Null when the store is empty or a requested key is missing.</summary>
                    public List<Entry>? Entries { get; set; }
                }
            }
        }
    }
}
