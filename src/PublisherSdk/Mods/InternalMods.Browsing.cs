/*
 * Queries the platform's mod catalogue and maps the replies to the public Mods types, and also
 * sends ratings and reports. A request method begins a flow, sends a request built with it and
 * fills the result that Send returned, so the success or error set there is kept unless a later
 * check replaces it. Where a login is required, it is tested before anything is sent. GetAll and
 * GetDetails add LocalData from the cache, which is only read here. Fill holds the mapping that
 * search results and details share.
 */
using static ZRQ.Network.HTTP.RESTMethod;

namespace ZRQ;

public static partial class SDK
{
    public sealed partial class InternalMods
    {
        public async Task<Mods.Result.Search> Search(
            string? searchQuery, int? page, int? pageSize, List<string>? tags, Mods.SortMethod sortBy, Mods.SearchOrder orderBy, string? author,
            bool? onlyModsByMe, FlowData? flowData)
        {
            var flow = BeginFlow("Mods.Search", flowData);
            // Only a search for the player's own mods needs a login; with null or false the search
            // is open to players without one.
            if (onlyModsByMe == true && !InternalContext.LoggedIn) return NotLoggedIn<Mods.Result.Search>("search for mods created by you");

            var body = new _Request._Search(
                [GetModsPlatform()], AnyArchitecture, [InternalContext.Namespace], searchQuery, author, tags, page, pageSize,
                Mods.GetSortString(sortBy), Mods.GetSearchOrderString(orderBy), onlyModsByMe, includeDependants: false);
            var request = PublicRequest(POST, "mods", flow).AddParameterToPath("metadata", "yes").SetBody(body);
            var (result, reply) = await Send<Mods.Result.Search, _Response._Search>(request, flow);
            // A missing reply, a missing list or a total of 0 ends here with the result as Send
            // made it, so an empty search is not turned into an error.
            if (reply?.mods is null || reply.totalCount == 0) return result;

            result.TotalCount = reply.totalCount;
            // The installed field gives both the flag and the date: null means not subscribed.
            // LatestVersion and Version can differ, as the first is the entry's modVersion and the
            // second its preferredVersion.
            result.Mods = Map(reply.mods, entry => Fill(entry, flow, new Mods.Result.Search.ModSearch
            {
                LatestVersion = entry.modVersion,
                Version = entry.preferredVersion,
                IsEnabled = entry.enabled,
                IsSubscribed = entry.installed is not null,
                SubscriptionDate = ParseOptionalTime(entry.installed),
            }));
            return result;
        }

        /// <summary>
        /// The result is a success even when the platform cannot be asked, because the cached
        /// records then take the place of the subscription list. Unmanaged mods are appended in
        /// both cases and are not filtered by loadout.
        /// </summary>
        public async Task<Mods.Result.List> GetAll(int? loadoutId)
        {
            var subscribed = await GetAllSubscribed(null);
            List<Mods.Mod> mods;
            if (subscribed.Success)
            {
                mods = subscribed.Mods.FindAll(IsInLoadout);
                // The platform's entry is joined with the device's record by id and version
                // together. When the cache finds no such record, LocalData is null, which tells
                // the caller that this version is not on the device.
                foreach (var mod in mods) mod.LocalData = Cache.Get(mod.ModId, mod.Version)?.LocalData;
                // Work in progress is not part of the subscription list, so it is added from the
                // cache, whatever the loadout.
                mods.AddRange(Cache.GetAllWorkInProgress());
            }
            else
            {
                // Keeps the same rule as the branch above: only subscribed mods must be in the
                // loadout, other local types pass without it. Records without LocalData are
                // dropped.
                mods = Cache.GetManaged().FindAll(mod => mod.LocalData is { } local && (local.LocalType != Mods.LocalType.Subscribed || IsInLoadout(mod)));
            }

            return new Mods.Result.List { Success = true, Mods = [.. mods, .. Cache.GetAllUnmanaged()] };

            bool IsInLoadout(Mods.Mod mod) => mod.FindLoadout(loadoutId ?? DefaultLoadout) is not null;
        }

        /// <summary>
        /// A null modId is sent as -1. The details come from the platform, and LocalData is added
        /// if the cache has a version that one of the player's loadouts uses.
        /// </summary>
        public async Task<Mods.Result.GetDetails> GetDetails(int? modId, string? os, FlowData? flowData)
        {
            var flow = BeginFlow("Mods.Details", flowData);
            var request = PublicRequest(GET, "mods", flow)
                .AddParameterToPath("os", os).AddParameterToPath("arch", AnyArchitecture).AddParameterToPath("modId", ToText(modId ?? -1));
            var (result, reply) = await Send<Mods.Result.GetDetails, _Response._DetailsFilter>(request, flow);
            // A successful response without modDetail returns here with Success true and Mod null.
            // Callers that cannot work without the mod go through RequireDetails.
            if (reply?.modDetail is not { } details) return result;
            // ParseModId gives -1 for an id that is not a number. Stopping here keeps that value
            // from being used as a cache key or handed out as a mod's id.
            if (ParseModId(details.modId) == -1) return Fail<Mods.Result.GetDetails>(Error.InvalidNetworkResponse.UnexpectedResponseError, "Mod ID is not a number");

            var mod = ToDetails(details, flow);
            // Each loadout may use another version, so they are tried in order and the first
            // cached one supplies LocalData. With 1.0 not cached and 1.1 cached, the data of 1.1
            // is taken; with no loadouts it stays null.
            mod.LocalData = mod.Loadouts?.Select(loadout => Cache.Get(mod.ModId, loadout.Version)).FirstOrDefault(cached => cached is not null)?.LocalData;
            result.Mod = mod;
            return result;
        }

        public async Task<Mods.Result.GetVersions> GetVersions(int modId, FlowData? flowData)
        {
            var flow = BeginFlow("Mods.GetVersions", flowData);
            var request = AnonymousRequest(GET, "mods/versions", flow).AddParameterToPath("modId", ToText(modId));
            var (result, reply) = await Send<Mods.Result.GetVersions, _Response._ModVersion>(request, flow);
            if (reply?.modVersions is null) return result;
            // An empty list means that the mod is unknown and becomes a NoMod failure, whereas a
            // missing list, tested above, leaves Send's own result in place.
            if (reply.modVersions is []) return Fail<Mods.Result.GetVersions>(Error.NotFound.NoMod, $"The mod id {ToText(modId)} does not exist");

            result.Versions = Map(reply.modVersions, version => new Mods.Result.ModVersion
            {
                Id = version.id,
                Size = version.size,
                CreatedDate = ParseDateTime(version.created, "Mods.GetVersions", "version.created", flow),
            });
            return result;
        }

        public async Task<Mods.Result.ModDependencies> GetAllDependencies(List<int> mods, FlowData? flowData)
        {
            var flow = BeginFlow("Mods.GetDependencies", flowData);
            var request = SessionRequest(POST, "mods/dependenciesDetails", flow).SetBody(mods);
            var (result, reply) = await Send<Mods.Result.ModDependencies, _Response._Dependencies>(request, flow);
            result.Dependencies = Map(reply?.mods, mod => new Mods.Result.ModDependency
            {
                Id = mod.modId,
                DisplayName = mod.displayName,
                Type = Mods.DependencyType.Mod,
                ActivationOrder = mod.activationOrder,
                Size = mod.size,
                IsSubscribed = mod.installed,
                State = Mods.GetModState(mod.state),
            });
            return result;
        }

        public async Task<Mods.Result.ModDependencies> GetDependencyCandidates(int modId, string? searchQuery, int? amount, FlowData? flowData)
        {
            var flow = BeginFlow("Mods.GetDependencyCandidates", flowData);
            if (!InternalContext.LoggedIn) return NotLoggedIn<Mods.Result.ModDependencies>("get dependency candidates");

            var request = SessionRequest(POST, "mods/dependencies", flow).SetBody(new _Request._DependencyCandidates(modId, searchQuery, amount));
            var (result, reply) = await Send<Mods.Result.ModDependencies, _Response._DependencyCandidates>(request, flow);
            // Only id, name and type are filled. ActivationOrder, Size, IsSubscribed and State
            // keep their defaults here and say nothing about the mod, unlike the same members
            // after GetAllDependencies.
            result.Dependencies = Map(reply?.mods, mod => new Mods.Result.ModDependency { Id = mod.id, DisplayName = mod.name, Type = Mods.DependencyType.Mod });
            return result;
        }

        public async Task<Mods.Result.GetGameData> GetGameData(FlowData? flowData)
        {
            var flow = BeginFlow("Mods.GetGameData", flowData);
            var (result, reply) = await Send<Mods.Result.GetGameData, _Response._GetGameData>(PublicRequest(GET, "mods/games", flow), flow);
            if (reply is null) return result;
            if (reply.games is null)
            {
                // The result is turned into a failure in place, so that Download, which tests
                // Success before it uses the extension, stops instead of building a file name from
                // missing data.
                result.Success = false;
                result.Error = new Error(Error.InternalError.InternalError, "No games returned", "");
                return result;
            }

            // The game is the entry whose name equals the SDK's namespace; null entries are
            // tolerated. Without a match the result stays successful with a null Extension and no
            // tags, and GetModContentFileName then uses the mod's name alone.
            var game = Array.Find(reply.games, game => game?.name == InternalContext.Namespace);
            result.Extension = game?.extension;
            result.Tags = game?.tags ?? [];
            return result;
        }

        public async Task<Mods.Result.Rate> Rate(int modId, int rating, FlowData? flowData)
        {
            var flow = BeginFlow("Mods.Rate", flowData);
            if (!InternalContext.LoggedIn) return NotLoggedIn<Mods.Result.Rate>("rate a mod");

            var request = SessionRequest(POST, "mods/rating", flow).AddParameterToPath("modId", ToText(modId)).SetBody(new _Request._UserRating(rating));
            var (result, reply) = await Send<Mods.Result.Rate, _Response._Rating>(request, flow);
            // Holds the average that the platform reports after the vote, not the rating just
            // sent. It is also 0 when there is no reply, so Success has to be tested first.
            result.AverageRating = reply?.rating ?? 0;
            return result;
        }

        public async Task<Mods.Result.GetUserRating> GetUserRating(int modId, FlowData? flowData)
        {
            var flow = BeginFlow("Mods.GetUserRating", flowData);
            if (!InternalContext.LoggedIn) return NotLoggedIn<Mods.Result.GetUserRating>("get the user rating for a mod");

            var request = SessionRequest(GET, "mods/rating", flow).AddParameterToPath("modId", ToText(modId));
            var (result, reply) = await Send<Mods.Result.GetUserRating, _Response._Rating>(request, flow);
            // As in Rate, 0 also stands for a missing reply and is no rating by itself.
            result.Rating = reply?.rating ?? 0;
            return result;
        }

        public async Task<Result> Report(int modId, Mods.ReportReason reason, string? description, FlowData? flowData)
        {
            var flow = BeginFlow("Mods.Report", flowData);
            if (!InternalContext.LoggedIn) return NotLoggedIn("report a mod");

            var body = new _Request._Report(ToText(modId), Mods.GetReportReason(reason), description);
            return await Send(SessionRequest(POST, "mods/report", flow).SetBody(body), flow);
        }

        /// <summary>Like <see cref="GetDetails"/>, but a successful result always has the mod.</summary>
        private async Task<Mods.Result.GetDetails> RequireDetails(int modId, string? os, FlowData? flow)
        {
            var result = await GetDetails(modId, os, flow);
            // Changes only a success without a mod; a failure passes through with its own error.
            // Callers can therefore use Mod as soon as they have tested Success.
            return result is { Success: true, Mod: null }
                ? Fail<Mods.Result.GetDetails>(Error.InvalidNetworkResponse.UnexpectedResponseError, "The response has no mod details")
                : result;
        }

        /// <summary>Copies the members that search results, details and subscriptions have in common.</summary>
        private T Fill<T>(_Response._ModSummary source, FlowData flow, T mod) where T : Mods.Mod
        {
            // Has to be set before the size is parsed below, because ParseSizeInMemory receives
            // the id from the mod.
            mod.ModId = ParseModId(source.modId);
            mod.Name = source.name;
            mod.DisplayName = source.displayName;
            mod.ShortDescription = source.shortDescription;
            mod.RequiredGameVersion = source.requiredVersion;
            mod.ThumbnailPath = source.displayImagePath;
            mod.State = Mods.GetModState(source.state);
            mod.Size = ParseSizeInMemory(source.metadata, mod.ModId, flow);
            // Author, tags and ratings exist on catalogue entries only. For other sources those
            // members keep the values that the caller's object came with.
            if (source is not _Response._CatalogueEntry entry) return mod;

            mod.Author = entry.author;
            mod.Tags = entry.tags;
            mod.Rating = entry.rating;
            mod.RatingsTotal = entry.ratingsTotal;
            return mod;
        }

        /// <summary>
        /// The initializer runs first and Fill then adds the shared members to the same object,
        /// overwriting any set here. Version has to be set here because Fill leaves it alone. The
        /// loadouts take their version from preferredVersion, which GetDetails uses to find the
        /// cached record, and their ActivationOrder is not filled. A reply without actions gives an
        /// object with default values, so callers need no null test for Actions.
        /// </summary>
        private Mods.ModDetails ToDetails(_Response._Details details, FlowData flow) => Fill(details, flow, new Mods.ModDetails
        {
            Version = details.modVersion,
            LongDescription = details.longDescription,
            RepositoryPath = details.repositoryPath,
            ForumLink = details.forumLink,
            Background = details.background,
            SubscriptionsTotal = details.subscriptions,
            Screenshots = Map(details.screenshots, shot => new Mods.ModDetails.Screenshot { Image = shot.image, Thumbnail = shot.thumbnail }),
            Dependencies = Map(details.requirements, required => new Mods.ModDependency
            {
                Id = ParseModId(required.id),
                DisplayName = required.name,
                Type = Mods.GetDependencyType(required.productType),
            }),
            Changelog = Map(details.changelog, change => new Mods.ModDetails.Change
            {
                Version = change.modVersion,
                ReleasedDate = ParseDateTime(change.released, "Mods.Details", "change.released", flow),
                Details = change.details,
                Size = change.size,
            }),
            Loadouts = Map(details.installedActivationSets, set => new Mods.Loadout
            {
                LoadoutId = set.id,
                SubscribedDate = ParseDateTime(set.installed, "Mods.Details", "set.installed", flow),
                Version = set.preferredVersion,
                ModIsEnabled = set.enabled,
            }),
            Actions = details.actions is not { } actions ? new() : new()
            {
                Edit = actions.canEdit,
                Install = actions.canInstall,
                Enable = actions.canEnable,
                Rate = actions.canRate,
                Upload = actions.canUpload,
                Download = actions.canDownload,
                ViewDisabled = actions.canViewDisabled,
                SelectVersion = actions.canSelectVersion,
                Reorder = actions.canReorder,
                Loadouts = actions.activationSets,
            },
        });
    }
}
