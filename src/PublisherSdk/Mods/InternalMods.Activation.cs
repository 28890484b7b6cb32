/*
 * Switches mods on and off and sets their activation order, on the platform through HTTP requests
 * and on the device through the cached mod records. For a mod id, the session request goes first
 * and the record is changed afterwards, even when the request failed; for a guid, only the record
 * changes. The bulk calls send a request and do not touch the records. Changes to records run
 * under InternalCache.CacheLock from lookup to update. A null loadoutId means DefaultLoadout
 * wherever a record is looked up.
 */
using static ZRQ.Network.HTTP.RESTMethod;

namespace ZRQ;

public static partial class SDK
{
    public sealed partial class InternalMods
    {
        public Task<Result> Enable(int modId, int? loadoutId, FlowData? flowData) => SetEnabled(modId, loadoutId, true, BeginFlow("Mods.Enable", flowData));

        public Task<Result> Disable(int modId, int? loadoutId, FlowData? flowData) => SetEnabled(modId, loadoutId, false, BeginFlow("Mods.Disable", flowData));

        public Result Enable(string guid, FlowData? flowData)
        {
            // The returned flow is dropped, because the guid overload of SetEnabled sends no
            // request that would carry it.
            BeginFlow("Mods.Enable", flowData);
            return SetEnabled(guid, true);
        }

        public Result Disable(string guid, FlowData? flowData)
        {
            BeginFlow("Mods.Disable", flowData);
            return SetEnabled(guid, false);
        }

        /// <summary>
        /// The ids are the request body and the loadout is a path parameter. Cached records keep
        /// their ModIsEnabled value, and without a login the call fails before anything is sent.
        /// </summary>
        public Task<Result> EnableBulk(List<int> modIds, int? loadoutId, FlowData? flowData) =>
            SendBulk("mods/enableBulk", "enable multiple mods", modIds, loadoutId, BeginFlow("Mods.EnableBulk", flowData));

        public Task<Result> DisableBulk(List<int> modIds, int? loadoutId, FlowData? flowData) =>
            SendBulk("mods/disableBulk", "disable multiple mods", modIds, loadoutId, BeginFlow("Mods.DisableBulk", flowData));

        /// <summary>
        /// A single mod outside the loadout rejects the whole list before anything is sent or
        /// stored. Positions come from each mod's loadout entry and not from its place in the list:
        /// a mod listed first with ActivationOrder 5 is sent as 5. A null list counts as an empty
        /// one.
        /// </summary>
        public async Task<Result> SetActivationOrder(List<Mods.Mod>? modOrderList, int? loadoutId, FlowData? flowData)
        {
            BeginFlow("Mods.SetActivationOrder", flowData);
            var loadout = loadoutId ?? DefaultLoadout;
            return modOrderList?.Find(mod => mod.FindLoadout(loadout) is null) is { } outsider
                ? Fail(Error.NotFound.NoModLoadout, NotInLoadout(outsider.ModId, loadout))
                : await SetActivationOrder(GetActivations(modOrderList ?? [], loadout), loadout, null);
        }

        /// <summary>
        /// Sends the order and then stores it on the device. After a success, the order is read
        /// back from the platform and replaces the caller's list; if the request or that read
        /// fails, the caller's list is what gets stored.
        /// </summary>
        public async Task<Result> SetActivationOrder(List<Mods.ModActivation>? modActivationOrderList, int? loadoutId, FlowData? flowData)
        {
            var flow = BeginFlow("Mods.SetActivationOrder", flowData);
            var loadout = loadoutId ?? DefaultLoadout;
            var order = modActivationOrderList ?? [];
            var result = await PerformSetActivationOrder(order, loadout, null);

            // The platform may also have moved mods that the list does not name.
            if (result.Success && await GetAllSubscribed(flow) is { Success: true } subscribed) order = GetActivations(subscribed.Mods, loadout);
            // Tests whichever list is about to be stored. Zero is accepted, while one negative
            // position keeps the entire list out of the cache.
            if (order.Exists(entry => entry.ActivationOrder < 0))
                return Fail(Error.InvalidInput.InvalidFormat, "mods: Must be an array in the format [{id: number, order: number}]");

            var storedAny = StoreOrder(order, loadout);
            // A failed request still ends as a success if the device took over at least one
            // position and StoreLocalChanges succeeded. Without a login, for example, two entries
            // of which one is cached give Success true and no error.
            if (!result.Success && storedAny && WarnOnFailure(StoreLocalChanges(true), flow).Success)
            {
                result.Success = true;
                result.Error = null;
            }
            return result;
        }

        /// <summary>
        /// Needs a login, because the new positions come from the platform's reply. They are
        /// written to the cached records and also returned, sorted by position: 2, 0, 1 comes back
        /// as 0, 1, 2.
        /// </summary>
        public async Task<Mods.Result.ResetActivationOrder> ResetActivationOrder(int? loadoutId, FlowData? flowData)
        {
            var flow = BeginFlow("Mods.ResetActivationOrder", flowData);
            if (!InternalContext.LoggedIn) return NotLoggedIn<Mods.Result.ResetActivationOrder>("reset activation order");

            var loadout = loadoutId ?? DefaultLoadout;
            var request = SessionRequest(POST, "mods/resetOrder", flow).SetBody(new _Request._ResetActivationOrder(loadout, InternalContext.Namespace));
            var (result, reply) = await Send<Mods.Result.ResetActivationOrder, _Response._ResetActivationOrder>(request, flow);
            var order = Map(reply?.mods, pair => new Mods.ModActivation { ModId = pair.id, ActivationOrder = pair.order });
            StoreOrder(order, loadout);
            result.OrderList = [.. order.OrderBy(entry => entry.ActivationOrder)];
            return result;
        }

        private static string NotInLoadout(int modId, int loadoutId) =>
            $"The specified modId {ToText(modId)} does not exist in the specified loadout {ToText(loadoutId)}";

        /// <summary>
        /// Mods without an entry for the loadout are left out, which cuts the platform's full
        /// subscription list down to one loadout.
        /// </summary>
        private static List<Mods.ModActivation> GetActivations(List<Mods.Mod> mods, int loadoutId) =>
        [
            .. from mod in mods
               let loadout = mod.FindLoadout(loadoutId)
               where loadout is not null
               select new Mods.ModActivation { ModId = mod.ModId, ActivationOrder = loadout.ActivationOrder },
        ];

        private Task<Result> MarkAsEnabled(int modId, int? loadoutId, FlowData flow) =>
            Mark("mods/enable", "enable a mod", modId, loadoutId, BeginFlow("Mods.MarkAsEnabled", flow, LogLevel.L0_Info));

        private Task<Result> MarkAsDisabled(int modId, int? loadoutId, FlowData flow) =>
            Mark("mods/disable", "disable a mod", modId, loadoutId, BeginFlow("Mods.MarkAsDisabled", flow, LogLevel.L0_Info));

        private async Task<Result> Mark(string path, string action, int modId, int? loadoutId, FlowData flow) => InternalContext.LoggedIn
            ? await Send(SessionRequest(PUT, path, flow).AddParameterToPath("modId", ToText(modId)).AddParameterToPath("activationSetId", ToText(loadoutId)), flow)
            : NotLoggedIn(action);

        private async Task<Result> SendBulk(string path, string action, List<int> modIds, int? loadoutId, FlowData flow) => InternalContext.LoggedIn
            ? await Send(SessionRequest(POST, path, flow).AddParameterToPath("activationSetId", ToText(loadoutId)).SetBody(modIds), flow)
            : NotLoggedIn(action);

        /// <summary>
        /// A missing login is an ordinary failed result here, so the caller can go on and store the
        /// order on the device.
        /// </summary>
        private async Task<Result> PerformSetActivationOrder(List<Mods.ModActivation> order, int loadoutId, FlowData? flowData)
        {
            var flow = BeginFlow("Mods.PerformSetActivationOrder", flowData);
            if (!InternalContext.LoggedIn) return NotLoggedIn("set activation order");

            var body = new _Request._ActivationOrder(loadoutId, order.ConvertAll(entry => new _Request._ModOrderPair(entry.ModId, entry.ActivationOrder)));
            return await Send(SessionRequest(POST, "mods/setOrder", flow).SetBody(body), flow);
        }

        /// <summary>
        /// The returned result speaks for the cache alone. If the request fails but the record is
        /// updated, the caller gets a success, and StoreLocalChanges(true) has been called.
        /// </summary>
        private async Task<Result> SetEnabled(int modId, int? loadoutId, bool enabled, FlowData flow)
        {
            // Awaited before the lock is taken, since C# allows no await inside a lock block.
            var remote = await (enabled ? MarkAsEnabled(modId, loadoutId, flow) : MarkAsDisabled(modId, loadoutId, flow));
            var id = loadoutId ?? DefaultLoadout;

            // Locked from read to write, or an overlapping operation on the same mod would be undone.
            lock (InternalCache.CacheLock)
            {
                if (Cache.GetModInLoadout(modId, id) is not { } mod)
                {
                    return Fail(
                        Error.NotFound.NoMod, enabled ? $"The specified modId {ToText(modId)} does not exist in the loadout {ToText(id)}" : NotInLoadout(modId, id));
                }

                // Comes after the lookup, so a mod that is missing from the loadout returns its
                // error without reaching this call.
                if (!remote.Success) StoreLocalChanges(true);
                mod.FindLoadout(id)!.ModIsEnabled = enabled;
                return ToResult(Cache.Update(mod), "Update cache failed");
            }
        }

        /// <summary>
        /// Works on DefaultLoadout only. An unknown guid gives NoMod, a known mod without an entry
        /// in that loadout gives NoModLoadout.
        /// </summary>
        private Result SetEnabled(string guid, bool enabled)
        {
            lock (InternalCache.CacheLock)
            {
                if (Cache.Get(0, null, guid) is not { } mod) return Fail(Error.NotFound.NoMod, $"The specified guid {guid} does not exist");
                if (mod.FindLoadout(DefaultLoadout) is not { } loadout)
                    return Fail(Error.NotFound.NoModLoadout, $"The mod guid {guid} is not subscribed in the loadout {DefaultLoadout}");

                loadout.ModIsEnabled = enabled;
                return ToResult(Cache.Update(mod), "Update cache failed");
            }
        }

        /// <summary>Stores the positions of the mods that the device has in the loadout, and returns whether any was written.</summary>
        private bool StoreOrder(List<Mods.ModActivation> order, int loadoutId)
        {
            var storedAny = false;
            lock (InternalCache.CacheLock)
            {
                foreach (var entry in order)
                {
                    // Mods that the device lacks in this loadout are passed over without a
                    // warning, as the order may come from the platform and name more than the
                    // device has.
                    if (Cache.GetModInLoadout(entry.ModId, loadoutId) is not { } mod) continue;
                    mod.FindLoadout(loadoutId)!.ActivationOrder = entry.ActivationOrder;
                    // A failed update is logged and the loop goes on, so true can mean that only
                    // some positions were written.
                    if (Cache.Update(mod).Success) storedAny = true;
                    else Log($"Failed to update modId {ToText(mod.ModId)}", LogLevel.L2_Warning, null);
                }
            }
            return storedAny;
        }
    }
}
