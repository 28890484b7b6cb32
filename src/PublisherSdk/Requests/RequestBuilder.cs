using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using ZRQ.Network;

namespace ZRQ;

public static partial class SDK
{
    /// <summary>Assembles and sends one request. A problem found while building becomes an error response, and nothing is sent.</summary>
    public sealed class _RequestBuilder(InternalContext internalContext, FlowData? flow = null)
    {
        private readonly HTTP.Request _request = new();
        private readonly List<string> _queryParameters = [];
        private HTTP.ContentType _contentType;
        private HTTP.RESTMethod _method;
        private HostType _hostType;
        private string? _path;
        private string? _error;
        private IChunkHandler? _chunkHandler;

        public _RequestBuilder SetRestMethod(HTTP.RESTMethod method)
        {
            _method = method;
            return this;
        }

        public _RequestBuilder SetHostType(HostType hostType)
        {
            _hostType = hostType;
            return this;
        }

        public _RequestBuilder SetPath(string path)
        {
            _path = path;
            return this;
        }

        /// <summary>Appends text to the path as it is. Use <see cref="AddSegmentToPath"/> for values from a player or a server.</summary>
        public _RequestBuilder AddToPath(string part) => SetPath(string.IsNullOrEmpty(_path) ? part : $"{_path.TrimEnd('/')}/{part}");

        /// <summary>Appends an untrusted value as exactly one percent-encoded path segment.</summary>
        public _RequestBuilder AddSegmentToPath(string? value) =>
            // URL parsers resolve dot segments even when they are encoded, which would change the route.
            value is null or "" or "." or ".."
                ? SetError(Error.InvalidInput.InvalidFormat, $"'{value}' is not a valid path segment")
                : AddToPath(Uri.EscapeDataString(value));

        public _RequestBuilder AddNamespaceToPath() => AddSegmentToPath(internalContext.Namespace);

        /// <summary>Appends a query parameter, unless the key is empty or the value null. Pass both unencoded.</summary>
        public _RequestBuilder AddParameterToPath(string? key, string? value)
        {
            if (!string.IsNullOrEmpty(key) && value is not null) _queryParameters.Add($"{Uri.EscapeDataString(key)}={Uri.EscapeDataString(value)}");
            return this;
        }

        public _RequestBuilder AddHeader(string key, string value)
        {
            _request.Headers.Add(new HTTP.Header(key, value));
            return this;
        }

        public _RequestBuilder SetAuthHeader(string? auth) => auth is null ? this : AddHeader("Authorization", auth);

        /// <summary>Authorizes with the cached session token, if there is one.</summary>
        public _RequestBuilder SetAuthHeader() => SetAuthHeader(new Credential.SessionToken());

        public _RequestBuilder SetAuthHeader(Credential? credential) => credential switch
        {
            Credential.EmailAndPassword login => SetEmailAuth(login),
            Credential.RefreshToken refresh => SetTokenAuth("renewal", refresh.Refresh, internalContext.Cache.Session.RefreshToken),
            Credential.SessionToken session => SetTokenAuth("session", session.Session, internalContext.Cache.Session.SessionToken),
            Credential.Shadow shadow => SetJsonAuth("shadow", GetShadowIdentity(shadow)),
            Credential.ThirdParty.PSN psn => Validate(psn) ? SetJsonAuth("psn", GetPsnIdentity(psn)) : this,
            Credential.ThirdParty.XboxLive xbox => Validate(xbox) ? SetAuthHeader(xbox.Token).AddHeader("Signature", xbox.Signature!) : this,
            Credential.ThirdParty.NintendoAccount nintendo => Validate(nintendo) ? SetJsonAuth("nintendo", new { token = nintendo.Token }) : this,
            _ => LogUnknownCredential(credential, "Auth header", nameof(SetAuthHeader)),
        };

        public _RequestBuilder SetBody(object body) => SetBody(Json.Write(body));

        /// <summary>Sets a UTF-8 body, which is sent as JSON unless a content type is set.</summary>
        public _RequestBuilder SetBody(string body)
        {
            _request.SetBody(body);
            return _contentType == HTTP.ContentType.Undefined ? SetContentType(HTTP.ContentType.JSON) : this;
        }

        public _RequestBuilder SetBody(byte[] body)
        {
            _request.SetBody(body);
            return this;
        }

        public _RequestBuilder SetBody(Credential? credential) => credential switch
        {
            Credential.Shadow shadow => SetBody(new { shadow = GetShadowIdentity(shadow) }),
            Credential.ThirdParty.PSN psn => Validate(psn) ? SetBody(GetPsnIdentity(psn)) : this,
            Credential.ThirdParty.XboxLive xbox => Validate(xbox) ? SetBody(new { xsts_token = xbox.Token, xsts_signature = xbox.Signature }) : this,
            _ => LogUnknownCredential(credential, "Body", nameof(SetBody)),
        };

        public _RequestBuilder SetBody(Credential.ThirdParty.NintendoAccount nintendo) =>
            Validate(nintendo) ? SetBody(new { token = nintendo.Token }) : this;

        public _RequestBuilder SetContentType(HTTP.ContentType contentType)
        {
            _contentType = contentType;
            return this;
        }

        /// <summary>Makes the request a streamed download or upload, depending on the handler's class.</summary>
        public _RequestBuilder SetChunkHandler(IChunkHandler? chunkHandler)
        {
            _chunkHandler = chunkHandler;
            return this;
        }

        /// <summary>Makes <see cref="Send"/> answer with this error without using the network.</summary>
        public _RequestBuilder SetError(Enum subCategory, string? details)
        {
            _error = GenerateErrorBody(subCategory, details);
            return this;
        }

        public HTTP.Request GetRequest() => _request;

        public string GetURL()
        {
            var host = _hostType == HostType.None ? "" : internalContext.GetHostname(_hostType).TrimEnd('/') + "/";
            var url = host + _path?.TrimStart('/');
            if (_queryParameters.Count == 0) return url;

            // A complete URL may already have a query.
            return url + (url.Contains('?') ? '&' : '?') + string.Join('&', _queryParameters);
        }

        public HTTP.Response GetInternalErrorResponse() => HTTP.Response.CreateErrorResponse(_error ?? "");

        /// <summary>Sends the request. Failures arrive as error responses; nothing is thrown.</summary>
        public Task<HTTP.Response> Send()
        {
            if (_error is not null) return Task.FromResult(GetInternalErrorResponse());

            var needsBody = _method is HTTP.RESTMethod.PUT or HTTP.RESTMethod.POST;
            if (needsBody && _request.Body is null && _chunkHandler?.Stream is null) SetBody(Array.Empty<byte>()).SetContentType(HTTP.ContentType.JSON);
            if (_contentType != HTTP.ContentType.Undefined) AddHeader("Content-Type", HTTP.GetContentTypeString(_contentType));
            _request.FlowData = flow;
            _request.HasSecretQuery = _hostType == HostType.None;

            return _chunkHandler switch
            {
                DownloadChunkHandler => internalContext.HTTP.Download(GetURL(), _request, _chunkHandler),
                UploadChunkHandler => internalContext.HTTP.Upload(GetURL(), _request, _chunkHandler),
                _ => internalContext.HTTP.REST(GetURL(), _method, _request),
            };
        }

        public void Log(string message, LogLevel level) => internalContext.Log(message, level, flow);

        private _RequestBuilder SetJsonAuth(string kind, object identity) =>
            SetAuthHeader(Json.Write(new Dictionary<string, object> { [kind] = identity }));

        private _RequestBuilder SetTokenAuth(string kind, string? explicitToken, string? cachedToken)
        {
            var token = string.IsNullOrEmpty(explicitToken) ? cachedToken : explicitToken;
            return string.IsNullOrEmpty(token) ? this : SetJsonAuth(kind, new { token });
        }

        private _RequestBuilder SetEmailAuth(Credential.EmailAndPassword login)
        {
            var salt = internalContext.Backend.PasswordSalt;
            if (!Require(salt, Error.InternalError.InternalError, "E-mail login is disabled: no password salt is configured")) return this;

            var hash = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(login.Password + salt)));
            return SetJsonAuth("email_login", new { email = login.Email, hash });
        }

        private object GetShadowIdentity(Credential.Shadow given)
        {
            var isComplete = !string.IsNullOrEmpty(given.DeviceId) && !string.IsNullOrEmpty(given.IdType);
            var shadow = isComplete ? given : internalContext.Config.Shadow.Credential;
            shadow ??= new Credential.Shadow(internalContext.MachineUId ?? internalContext.MachineGeneratedUId, internalContext.GetPlatform());
            return new { device_id = shadow.DeviceId, id_type = shadow.IdType, @namespace = internalContext.Namespace };
        }

        private object GetPsnIdentity(Credential.ThirdParty.PSN psn) => new
        {
            code = psn.AuthCode,
            redirect_uri = internalContext.Backend.PsnRedirectUri,
            issuer = psn.IssuerId.ToString(CultureInfo.InvariantCulture),
        };

        private bool Validate(Credential.ThirdParty.PSN psn) =>
            Require(psn.AuthCode, Error.InternalError.ThirdPartyException, "Cannot automatically retrieve PSN credentials from the console toolkit")
            && Require(internalContext.Backend.PsnRedirectUri, Error.InternalError.InternalError, "PSN login is disabled: no redirect URI is configured");

        private bool Validate(Credential.ThirdParty.XboxLive xbox)
        {
            const string message = "Cannot automatically retrieve Xbox credentials from XDK";
            return Require(xbox.Token, Error.InternalError.ThirdPartyException, message)
                && Require(xbox.Signature, Error.InternalError.ThirdPartyException, message);
        }

        private bool Validate(Credential.ThirdParty.NintendoAccount nintendo) =>
            Require(nintendo.Token, Error.InternalError.ThirdPartyException, "Cannot automatically retrieve Nintendo credentials from NintendoSDK");

        /// <summary>Returns whether the value is present; if not, logs the message and fails the request with it.</summary>
        private bool Require(string? value, Enum subCategory, string message)
        {
            if (!string.IsNullOrEmpty(value)) return true;
            Log(message, LogLevel.L3_Error);
            SetError(subCategory, message);
            return false;
        }

        private _RequestBuilder LogUnknownCredential(Credential? credential, string target, string method)
        {
            Log($"Unknown Credential type set in {target}: \"{credential}\", the type has not been implemented in ZRQ.SDK._RequestBuilder.{method}(Credential)",
                LogLevel.L1_Debug);
            return this;
        }
    }
}
