/*
 * Reads, writes and deletes the player's named strings through HTTP requests to a single store
 * address. A key appended to that address selects one entry, while the bare address means the
 * whole store, so Get and Delete refuse an unusable key before they build a request. Both ways of
 * reading end in Read, which turns the reply into a GetAll result that Get then narrows to one
 * entry. The overloads that take several keys send one request per valid key without waiting in
 * between, whereas Set puts all pairs into one body.
 */
using ZRQ.Network;
using Entry = ZRQ.SDK.DataStorage.KeyValueService.Entry;
using Results = ZRQ.SDK.DataStorage.KeyValueService.Result;

namespace ZRQ;

public static partial class SDK
{
    public sealed partial class InternalDataStorage
    {
        /// <summary>Implements <see cref="DataStorage.KeyValueService"/>.</summary>
        public sealed class InternalKeyValueService : InternalService
        {
            private const string ReadAction = "retrieve a key value pair";
            private const string DeleteAction = "delete a key value pair";

            public InternalKeyValueService(InternalContext context) : base("DataStorage.KeyValue", context) =>
                context.InternalDataStorage.InternalKeyValue = this;

            public async Task<Results.Get> Get(string? key, FlowData? flowData = null)
            {
                if (!InternalContext.LoggedIn) return NotLoggedIn<Results.Get>(ReadAction);
                if (!IsValidPath(key)) return InvalidPath<Results.Get>(nameof(key), key);

                var flow = Begin("Read", flowData);
                var all = await Read(StoreRequest(flow).AddToPath(key!), flow);
                var result = CastResult<Results.Get>(all);
                // Read assigns only a non-empty list, so index 0 exists in any list it has set. A
                // successful reply without entries leaves Entry unset and Success true.
                result.Entry = all.Entries?[0];
                return result;
            }

            public async Task<Results.GetAll> Get(IEnumerable<string?> keys, FlowData? flowData = null)
            {
                Begin("Read", flowData);
                var results = await Task.WhenAll(keys.Select(key => Get(key)));
                // All or nothing: if b is the first of the keys a, b and c to yield no entry, the
                // values of the others are dropped and b's outcome is returned. That covers a
                // failed request as well as a successful reply without an entry. WhenAll keeps the
                // order of the keys, and no keys at all give success with an empty list.
                return Array.Find(results, result => result.Entry is null) is { } incomplete
                    ? CastResult<Results.GetAll>(incomplete)
                    : new Results.GetAll { Success = true, Entries = [.. results.Select(result => result.Entry!)] };
            }

            public async Task<Results.GetAll> GetAll(FlowData? flowData = null)
            {
                if (!InternalContext.LoggedIn) return NotLoggedIn<Results.GetAll>(ReadAction);
                var flow = Begin("Get", flowData);
                return await Read(StoreRequest(flow), flow);
            }

            public async Task<Result> Set(IEnumerable<Entry> entries, FlowData? flowData = null)
            {
                if (!InternalContext.LoggedIn) return NotLoggedIn("add a key value pair");
                var flow = Begin("Set", flowData);
                // ToList fixes the pairs, so those checked are those sent, even if entries is a
                // lazy sequence. One invalid key ends the whole call before anything is sent.
                var pairs = entries.Select(entry => new _KeyValuePairs(entry.Key, entry.Value)).ToList();
                if (pairs.Find(pair => !IsValidPath(pair.path)) is { } invalid) return InvalidPath<Result>("key", invalid.path);

                return Parse(await StoreRequest(flow).SetRestMethod(HTTP.RESTMethod.PUT).SetBody(pairs).Send(), flow).GetResultObject();
            }

            public async Task<Result> Delete(string? key, FlowData? flowData = null)
            {
                if (!InternalContext.LoggedIn) return NotLoggedIn(DeleteAction);
                if (!IsValidPath(key)) return InvalidPath<Result>(nameof(key), key);

                var flow = Begin("Delete", flowData);
                return Parse(await StoreRequest(flow).SetRestMethod(HTTP.RESTMethod.DELETE).AddToPath(key!).Send(), flow).GetResultObject();
            }

            public Task<Result> Delete(IEnumerable<string?> keys, FlowData? flowData = null)
            {
                Begin("Delete", flowData);
                return Combine(keys.Select(key => Delete(key)));
            }

            /// <summary>
            /// Only Key counts. A value that has changed since the entry was read is deleted as
            /// well.
            /// </summary>
            public Task<Result> Delete(IEnumerable<Entry> keys, FlowData? flowData = null) => Delete(keys.Select(entry => entry.Key), flowData);

            public async Task<Result> DeleteAll(FlowData? flowData = null)
            {
                if (!InternalContext.LoggedIn) return NotLoggedIn(DeleteAction);
                var flow = Begin("DeleteAll", flowData);
                return Parse(await StoreRequest(flow).SetRestMethod(HTTP.RESTMethod.DELETE).Send(), flow).GetResultObject();
            }

            private FlowData Begin(string operation, FlowData? parent) => BeginFlow($"{ServiceName}.{operation}", parent, LogLevel.L0_Info);

            private _RequestBuilder StoreRequest(FlowData flow) => Request(flow).SetPath("storage/u").AddNamespaceToPath().SetAuthHeader();

            private async Task<Results.GetAll> Read(_RequestBuilder request, FlowData flow)
            {
                var reply = Parse<_Get>(await request.Send(), flow);
                var result = reply.GetResultObject<Results.GetAll>();
                // OfType drops null elements, and a missing body or list counts as empty.
                var entries = (reply.ParseResponse()?.entries ?? []).OfType<_Entry>().Select(entry => new Entry(entry.path, entry.value, entry.timestamp)).ToList();
                // An empty list is not assigned, because Get reads index 0 of whatever is set
                // here.
                if (result.Success && entries.Count > 0) result.Entries = entries;
                return result;
            }

            private sealed record _KeyValuePairs(string? path, string? value);

            private sealed record _Entry(string? path, string? value, string? timestamp);

            private sealed class _Get : _defaultHTTPBody
            {
                public _Entry?[]? entries { get; set; }
            }
        }
    }
}
