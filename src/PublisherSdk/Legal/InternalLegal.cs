/*
 * Fetches legal documents from the server and keeps track of which ones the player has viewed.
 * Replies are parsed into private body classes and then mapped to the public Legal.Result types,
 * with failures carried over by CastResult. ListUnviewed compares the server's list with the
 * titles from GetViewed, which merges the machine cache with the account's titles, and downloads
 * what remains. MarkAsViewed feeds both of those sources, so the two methods must agree on the
 * title as the key.
 */
using ZRQ.Network;

namespace ZRQ;

public static partial class SDK
{
    /// <summary>Implements <see cref="Legal"/>.</summary>
    public sealed class InternalLegal : InternalService
    {
        private const string ViewedPath = "legal/documents/viewed";

        public InternalLegal(InternalContext context) : base("Legal", context) => context.InternalLegal = this;

        public Task<Legal.Result.Get> GetPrivacy(ISO.Language? lang) =>
            GetFirstOfType(Legal.DocumentType.Privacy, lang, BeginFlow("Legal.GetPrivacy", null));

        public Task<Legal.Result.Get> GetTermsOfUse(ISO.Language? lang) =>
            GetFirstOfType(Legal.DocumentType.TermsOfUse, lang, BeginFlow("Legal.GetTermsOfUse", null));

        public Task<Legal.Result.GetAll> GetNotices(ISO.Language? lang) =>
            GetAllOfType(Legal.DocumentType.Notice, lang, BeginFlow("Legal.GetNotices", null));

        public async Task<Legal.Result.Get> DownloadDocument(string? title, Legal.DocumentType type, ISO.Language? lang, FlowData? flowData)
        {
            var flow = BeginFlow("Legal.DownloadDocument", flowData);
            var reply = Parse<_LegalGet>(await RequestOfType(type, lang, flow).AddSegmentToPath(title).Send(), flow);
            var result = reply.GetResultObject<Legal.Result.Get>();
            // A successful reply without a document gives an empty one, not null, because
            // ListUnviewed takes a null Document as a failed download.
            if (result.Success) result.Document = reply.ParseResponse()?.document?.ToDocument() ?? new();
            return result;
        }

        public async Task<Legal.Result.ListUnviewed> ListUnviewed(FlowData? flowData)
        {
            var flow = BeginFlow("Legal.ListUnviewed", flowData);
            var all = await ListAll(flow);
            var viewed = await GetViewed(flow);
            if (!all.Success) return CastResult<Legal.Result.ListUnviewed>(all);
            if (!viewed.Success) return CastResult<Legal.Result.ListUnviewed>(viewed);

            var unviewed = new Legal.Result.ListUnviewed { Success = true };
            foreach (var listed in all.Documents)
            {
                // Terms of use are left out, and documents are matched by title alone. With
                // Privacy A, TermsOfUse B and Notice C listed and C already viewed, only A is
                // downloaded.
                var mustBeViewed = listed.Type is Legal.DocumentType.Privacy or Legal.DocumentType.Notice;
                if (!mustBeViewed || viewed.DocumentTitles.Contains(listed.Title)) continue;

                var download = await DownloadDocument(listed.Title, listed.Type, null, flow);
                // One failed download ends the whole call with its error, so a caller does not
                // receive a partial list as a success.
                if (download.Document is not { } document) return CastResult<Legal.Result.ListUnviewed>(download);
                unviewed.Documents.Add(document);
            }
            return unviewed;
        }

        public async Task<Result> MarkAsViewed(string? title, Legal.DocumentType type)
        {
            var flow = new FlowData();
            var cache = InternalContext.Cache;
            // The machine cache is updated before the server is asked, so the title stays recorded
            // on this machine if the request fails. A failed save is only logged.
            if (title is not null) cache.Machine.AddViewedDocument(title);
            if (!cache.Machine.SaveCacheToDisk().Success) Log("Saving Legal Viewed Documents from Cache to Disk failed", LogLevel.L2_Warning, flow);

            if (InternalContext.LoggedIn)
            {
                var request = Request(flow).SetRestMethod(HTTP.RESTMethod.PUT).SetPath(ViewedPath).AddParameterToPath("title", title).SetAuthHeader();
                var result = Parse(await request.Send(), flow).GetResultObject();
                if (!result.Success) return result;
            }

            // Reached only when logged out or once the server has accepted the title. After a
            // failed request the document stays in the player cache and telemetry is not touched.
            if (cache.Player.RemoveDocumentAndCheckIfAnyLeft(title, type)) InternalContext.InternalTelemetry.EnableUnlessUnderAge(flow);
            return new Result { Success = true };
        }

        /// <summary>
        /// Without an explicit language the configured one is used, as in the downloads of
        /// ListUnviewed.
        /// </summary>
        private _RequestBuilder RequestOfType(Legal.DocumentType type, ISO.Language? lang, FlowData flow) => Request(flow)
            .SetPath("legal/documents")
            .AddToPath(Legal.GetDocumentType(type))
            .AddParameterToPath("language", (lang ?? InternalContext.Config.Language).ToString());

        private Task<Legal.Result.GetAll> ListAll(FlowData flow) => GetDocuments(Request(flow).SetPath("legal/documents/list"), flow);

        private Task<Legal.Result.GetAll> GetAllOfType(Legal.DocumentType type, ISO.Language? lang, FlowData flow) =>
            GetDocuments(RequestOfType(type, lang, flow), flow);

        private async Task<Legal.Result.Get> GetFirstOfType(Legal.DocumentType type, ISO.Language? lang, FlowData flow)
        {
            var all = await GetAllOfType(type, lang, flow);
            // The cast carries over success or error. A successful reply with no documents gives a
            // success with a null Document, unlike DownloadDocument.
            var result = CastResult<Legal.Result.Get>(all);
            result.Document = all.Documents.FirstOrDefault();
            return result;
        }

        private async Task<Legal.Result.GetAll> GetDocuments(_RequestBuilder request, FlowData flow)
        {
            var reply = Parse<_LegalGetAll>(await request.Send(), flow);
            var result = reply.GetResultObject<Legal.Result.GetAll>();
            if (result.Success && reply.ParseResponse()?.documents is { } documents)
                result.Documents.AddRange(documents.OfType<_Doc>().Select(document => document.ToDocument()));
            return result;
        }

        private async Task<_Viewed> GetViewed(FlowData flow)
        {
            var viewed = new _Viewed { Success = true };
            // Copies the titles under the lock, so the cached set is not touched again while the
            // request below is awaited.
            lock (InternalContext.CacheLock) viewed.DocumentTitles.UnionWith(InternalContext.Cache.Machine.ViewedDocuments);
            if (!InternalContext.LoggedIn) return viewed;

            var reply = Parse<_LegalViewed>(await Request(flow).SetPath(ViewedPath).SetAuthHeader().Send(), flow);
            var result = reply.GetResultObject<_Viewed>();
            // A rejected login falls back to this machine's titles, so ListUnviewed can still
            // answer. Another error is passed on, since missing titles would make viewed documents
            // reappear.
            if (!result.Success) return result.Error == Error.BaseCategory.NotAuthorized ? viewed : result;

            // A title viewed on either side counts: local A and server B give both.
            viewed.DocumentTitles.UnionWith(reply.ParseResponse()?.viewed ?? []);
            return viewed;
        }

        /// <summary>
        /// Derives from Result so that a failed request can pass through GetResultObject and
        /// CastResult like the public results.
        /// </summary>
        private sealed class _Viewed : Result
        {
            public HashSet<string?> DocumentTitles { get; } = [];
        }

        // The entries of the document list have only a title and a type.
        private sealed record _Doc(string? title, string? type, string? text, string? language, string? url)
        {
            public Legal.Result.Document ToDocument() =>
                new() { Title = title, Type = Legal.GetDocumentType(type), Text = text, Language = ISO.GetLanguage(language), URL = url };
        }

        private sealed class _LegalGetAll : _defaultHTTPBody
        {
            public _Doc?[]? documents { get; set; }
        }

        private sealed class _LegalGet : _defaultHTTPBody
        {
            public _Doc? document { get; set; }
        }

        private sealed class _LegalViewed : _defaultHTTPBody
        {
            public string?[]? viewed { get; set; }
        }
    }
}
