namespace ZRQ;

public static partial class SDK
{
    /// <summary>Fetches the publisher's legal documents and records which of them the player has viewed.</summary>
    /// <remarks>A null language selects the configured one.</remarks>
    public sealed class Legal(InternalContext context) : Service
    {
        private static readonly Dictionary<string, DocumentType> _documentTypes = new()
        {
            ["Undefined"] = DocumentType.Undefined,
            ["privacy"] = DocumentType.Privacy,
            ["terms-of-use"] = DocumentType.TermsOfUse,
            ["notice"] = DocumentType.Notice,
        };

        /// <summary>The kind of a document. Only privacy documents and notices have to be viewed.</summary>
        public enum DocumentType { Undefined = 0, Privacy = 1, TermsOfUse = 2, Notice = 3 }

        public InternalLegal InternalLegal { get; } = new(context);

        public static DocumentType GetDocumentType(string? type) => _documentTypes.GetValueOrDefault(type ?? "");

        public static string GetDocumentType(DocumentType type) => _documentTypes.FirstOrDefault(entry => entry.Value == type).Key ?? "Undefined";

        public Task<Result.Get> GetPrivacy(ISO.Language? lang = null) => InternalLegal.GetPrivacy(lang);
        public Task<Result.Get> GetTermsOfUse(ISO.Language? lang = null) => InternalLegal.GetTermsOfUse(lang);
        public Task<Result.GetAll> GetNotices(ISO.Language? lang = null) => InternalLegal.GetNotices(lang);

        public Task<Result.Get> DownloadDocument(string title, DocumentType type, ISO.Language? lang = null) =>
            InternalLegal.DownloadDocument(title, type, lang, null);

        /// <summary>Downloads the documents that were viewed neither on this device nor by the logged-in account.</summary>
        public Task<Result.ListUnviewed> ListUnviewed() => InternalLegal.ListUnviewed(null);

        public Task<SDK.Result> MarkAsViewed(Result.Document document) => InternalLegal.MarkAsViewed(document.Title, document.Type);

        /// <summary>Records the title on the device and, when logged in, on the platform. The last pending one enables telemetry.</summary>
        public Task<SDK.Result> MarkAsViewed(string title, DocumentType type) => InternalLegal.MarkAsViewed(title, type);

        /// <summary>The results of the legal operations.</summary>
        public static class Result
        {
            /// <summary>A document in one language. The title is its identity.</summary>
            public sealed class Document
            {
                public string? Title { get; set; }
                public DocumentType Type { get; set; }
                public string? Text { get; set; }
                public ISO.Language Language { get; set; }

                /// <summary>Comes from the server unchecked.</summary>
                public string? URL { get; set; }
            }

            /// <summary>One document, or none when the platform has none of that kind.</summary>
            public sealed class Get : SDK.Result
            {
                public Document? Document { get; set; }
            }

            /// <summary>All documents of one type.</summary>
            public sealed class GetAll : SDK.Result
            {
                public List<Document> Documents { get; set; } = [];
            }

            /// <summary>The documents that the player still has to view.</summary>
            public sealed class ListUnviewed : SDK.Result
            {
                public List<Document> Documents { get; set; } = [];
            }
        }
    }
}
