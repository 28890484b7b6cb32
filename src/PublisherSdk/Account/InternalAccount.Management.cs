using System.Globalization;
using ZRQ.Network;

namespace ZRQ;

public static partial class SDK
{
    public sealed partial class InternalAccount
    {
        private const string DetailsPath = "accountdetails";

        /// <summary>The pause between two requests for a merge's status.</summary>
        public TimeSpan MergeStatusInterval { get; set; } = TimeSpan.FromSeconds(3);

        public static string? FormatDate(DateTime? date) => date?.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

        public async Task<Account.Result.Create> Create(
            Credential.EmailAndPassword credential, _Origin origin, _Details details, _Options options, FlowData? flowData)
        {
            var flow = BeginFlow("Account.Create(EmailAndPassword)", flowData);
            return await LoginIfCreated(await PerformCreateCall(credential, origin, details, options, flow), credential, flow);
        }

        public async Task<Account.Result.Create> Create(Credential.Shadow credential, FlowData? flowData)
        {
            var flow = BeginFlow("Account.Create(Shadow)", flowData);
            return await LoginIfCreated(await PerformCreateCall(credential, flow), credential, flow);
        }

        public async Task<Account.Result.Exists> Exists(Credential credential, FlowData? flowData)
        {
            var flow = BeginFlow("Account.Exists", flowData);
            var probe = await TryFetchSession(credential, flow);
            if (IsRejected(probe)) probe = await TryCreateSession(credential, flow);
            if (IsRejected(probe)) return new Account.Result.Exists { Success = true };

            var result = CastResult<Account.Result.Exists>(probe);
            result.AccountExists = probe.Success;
            return result;

            static bool IsRejected(Result probe) => probe.Error == Error.NotFound.NoAccount || probe.Error == Error.BaseCategory.NotAuthorized;
        }

        public async Task<Account.Result.GetDetails> GetDetails(FlowData? flowData)
        {
            if (!InternalContext.LoggedIn) return NotLoggedIn<Account.Result.GetDetails>("Get account details");

            var flow = BeginFlow("Account.GetDetails", flowData);
            var reply = Parse<_GetDetails>(await Request(flow).SetPath(DetailsPath).SetAuthHeader().Send(), flow);
            var result = reply.GetResultObject<Account.Result.GetDetails>();
            if (!result.Success) return result;

            var account = reply.ParseResponse()?.account;
            var details = reply.ParseResponse()?.accountDetails;
            result.Email = Present(account?.email);
            result.IsEmailVerified = ParseBool(account?.isEmailVerified);
            result.CreationDate = ParseOptionalDateTime(Present(account?.creationDate), nameof(GetDetails), "creation date", flow);
            result.Referer = Present(account?.referer);
            result.Source = Present(account?.source);
            result.Language = ISO.GetLanguage(details?.language);
            result.Country = ISO.GetCountry(details?.country);
            result.FirstName = Present(details?.firstName);
            result.LastName = Present(details?.lastName);
            result.AddressLine1 = Present(details?.addressLine1);
            result.AddressLine2 = Present(details?.addressLine2);
            result.City = Present(details?.city);
            result.State = Present(details?.state);
            result.ZipCode = Present(details?.zipCode);
            result.Phone = Present(details?.phone);
            result.DateOfBirth = ParseOptionalDateTime(Present(details?.dateOfBirth), nameof(GetDetails), "date of birth", flow);
            return result;

            // The platform writes "ul" for some values that it does not have.
            static string? Present(string? value) => string.IsNullOrWhiteSpace(value) || value == "ul" ? null : value;
        }

        public async Task<Result> UpdateDetails(_Details details, FlowData? flowData)
        {
            var flow = BeginFlow("Account.UpdateDetails", flowData);
            if (!InternalContext.LoggedIn) return NotLoggedIn("update account details");
            return await Send(Request(flow).SetRestMethod(HTTP.RESTMethod.PUT).SetPath(DetailsPath).SetAuthHeader().SetBody(details), flow);
        }

        public async Task<Result> Merge(Credential credentials, FlowData? flowData)
        {
            var flow = BeginFlow("Account.Merge", flowData);
            if (!InternalContext.LoggedIn)
            {
                const string details = "In order to merge a secondary account into a main account, the main account must first be logged in";
                return new Result { Error = new Error(Error.InvalidState.NotLoggedIn, details, "") };
            }

            var reply = Parse<_AccountMerge>(await Post("accounts/merge", flow).SetAuthHeader().SetBody(credentials).Send(), flow);
            if (!reply.IsSuccess()) return reply.GetResultObject();
            if (reply.ParseResponse()?.task_id is { Length: > 0 } taskId) return await WaitForMerge(taskId, flow);
            return new Result { Error = new Error(Error.InvalidNetworkResponse.UnexpectedResponseError, "The merge response has no task id", "") };
        }

        public async Task<Result> Upgrade(
            Credential.EmailAndPassword credential, DateTime dateOfBirth, string? emailTemplate, string? landingUrl, bool marketingPermission)
        {
            var flow = BeginFlow("Account.Upgrade", null);
            var updated = await UpdateDetails(new _Details(dateOfBirth: FormatDate(dateOfBirth)), flow);
            if (!updated.Success) return updated;

            var body = new { email = credential.Email, password = credential.Password, emailTemplate, landingUrl, marketingPermission };
            return await Send(Post("accounts/credentials", flow).SetAuthHeader().SetBody(body), flow);
        }

        public Task<Result> ResetPassword(string email, string? template, FlowData? flowData)
        {
            var flow = BeginFlow("Account.ResetPassword", flowData);
            return Send(Post("accounts/password-reset", flow).SetBody(new { email, emailTemplate = template }), flow);
        }

        private _RequestBuilder Post(string path, FlowData flow) => Request(flow).SetRestMethod(HTTP.RESTMethod.POST).SetPath(path);

        private async Task<Result> Send(_RequestBuilder request, FlowData flow) => Parse(await request.Send(), flow).GetResultObject();

        private Task<Result> PerformCreateCall(
            Credential.EmailAndPassword credential, _Origin origin, _Details details, _Options options, FlowData flowData)
        {
            var flow = BeginFlow("Account.PerformCreateCall(EmailAndPassword)", flowData);
            var body = new
            {
                email = credential.Email,
                password = credential.Password,
                origin.source,
                origin.referer,
                origin.sourceService,
                origin.campaign,
                origin.medium,
                origin.channel,
                details,
                options,
            };
            return Send(Post("accounts", flow).SetBody(body), flow);
        }

        private Task<Result> PerformCreateCall(Credential.Shadow credential, FlowData flowData)
        {
            var flow = BeginFlow("Account.PerformCreateCall(Shadow)", flowData);

            // The device id is not logged: together with its type it is the whole credential.
            Log($"IdType   : \"{credential.IdType}\"", LogLevel.L0_Info, flow);
            return Send(Post("accounts/shadow", flow).SetBody(credential), flow);
        }

        private async Task<Account.Result.Create> LoginIfCreated(Result created, Credential credential, FlowData flow)
        {
            if (!created.Success) return CastResult<Account.Result.Create>(created);

            if (Config.StandardTelemetryEnabled == true) Forget(InternalContext.InternalTelemetry.AccountCreate(flow));
            return new Account.Result.Create(await Login(credential, flow));
        }

        /// <summary>Has no time limit: the platform would complete a merge that was given up here.</summary>
        private async Task<Result> WaitForMerge(string taskId, FlowData flow)
        {
            while (true)
            {
                var reply = await CheckMergeStatus(taskId, flow);
                if (!reply.IsSuccess()) return reply.GetResultObject();

                var body = reply.ParseResponse();
                if (body?.status == "success") return new Result { Success = true };
                if (body?.status == "failed")
                {
                    const string details = "Conflicting entries within the merging accounts found, simple merge is not possible";
                    return new Result { RequestId = body.requestId, Error = new Error(Error.DuplicateEntry.ComplexMerge, details, Json.Write(body)) };
                }

                await Task.Delay(MergeStatusInterval);
            }
        }

        private async Task<_ZRQResponseParser<_AccountMergeStatus>> CheckMergeStatus(string taskId, FlowData flow)
        {
            var request = Request(flow).SetPath("accounts/merge/status").AddSegmentToPath(taskId).SetAuthHeader();
            return Parse<_AccountMergeStatus>(await request.Send(), flow);
        }

        /// <summary>Where a new player came from. Here and in the next two records the member names are those on the wire.</summary>
        public sealed record _Origin(string? source, string? referer, string? sourceService, string? campaign, string? medium, string? channel);

        /// <summary>The personal details of a request. Null members are not sent.</summary>
        public sealed record _Details(
            ISO.Language? language = null, ISO.Country? country = null, string? dateOfBirth = null, string? firstName = null, string? lastName = null,
            string? addressLine1 = null, string? addressLine2 = null, string? city = null, string? state = null, string? zipCode = null,
            string? phone = null);

        /// <summary>The mail settings of a new account.</summary>
        public sealed record _Options(string? emailTemplate, string? landingUrl, string? refererAccount, bool marketingPermission);

        private sealed record _StoredAccount(string? email, string? isEmailVerified, string? creationDate, string? referer, string? source);

        private sealed record _StoredDetails(
            string? firstName, string? lastName, string? addressLine1, string? addressLine2, string? city, string? state, string? zipCode,
            string? country, string? phone, string? language, string? dateOfBirth);

        private sealed class _GetDetails : _defaultHTTPBody
        {
            public _StoredAccount? account { get; set; }
            public _StoredDetails? accountDetails { get; set; }
        }

        private sealed class _AccountMerge : _defaultHTTPBody
        {
            public string? task_id { get; set; }
        }

        private sealed class _AccountMergeStatus : _defaultHTTPBody
        {
            public string? status { get; set; }
        }
    }
}
