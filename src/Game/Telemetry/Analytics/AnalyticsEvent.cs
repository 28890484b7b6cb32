/*
 * Defines analytics events as objects that fill a borrowed map when they are sent.
 * AnalyticsService calls Initialize, lets the providers read Data, and then calls Clear before the
 * map returns to its pool. Subclasses add their entries in SetupData; those based on
 * DefaultDataAnalyticsEvent must call the base method to keep the common build, device and player
 * entries.
 */
using System.Globalization;
using Korvex.Library.Utils;
using Korvex.Vantor.Global.User.Data;

namespace Korvex.Vantor.System.Analytics;

/// <summary>A named analytics event. Its data exists only while it is being sent.</summary>
public abstract class AnalyticsEvent
{
    public abstract AnalyticsProviderTypes Providers { get; }

    public abstract string Id { get; }

    public Dictionary<string, object?> Data { get; private set; } = [];

    public void Initialize(Dictionary<string, object?> data)
    {
        // Assigned before SetupData runs, so that Clear still empties the pooled map if SetupData
        // throws halfway.
        Data = data;
        SetupData(data);
    }

    public void Clear()
    {
        Data.Clear();
        // A fresh map detaches the event from the pooled one, which the next event may fill.
        Data = [];
    }

    protected abstract void SetupData(Dictionary<string, object?> data);
}

/// <summary>An event that describes the build, the device and the player's level.</summary>
public abstract class DefaultDataAnalyticsEvent : AnalyticsEvent
{
    private readonly UserDataReader _userDataReader = DataReaders.Cache.Require<UserDataReader>();

    protected override void SetupData(Dictionary<string, object?> data)
    {
        var device = Machine.Device;
        var now = DateTimeHelper.GetNow();
        data["build_type"] = Environment.TargetBackendEnvironment.Name;
        data["country"] = device.Region;
        data["UTC_time"] = now.ToString("HH:mm:ss", CultureInfo.InvariantCulture);
        data["UTC_date"] = now.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
        data["os_version"] = device.OperatingSystem;
        data["model"] = device.Model;
        data["android_id"] = device.TelemetryId;
        data["balancing_version"] = Environment.BuildInfo.BalancingVersionName;
        // Without metadata for a current user the key is left out, not sent as null.
        if (_userDataReader.GetCurrentUserMetaData() is { } player) data["account_level"] = player.Level;
    }
}

/// <summary>Reports the start of the game to the publisher.</summary>
public sealed class GameStartAnalyticsEvent : DefaultDataAnalyticsEvent
{
    public override AnalyticsProviderTypes Providers => AnalyticsProviderTypes.TivaneAnalytics;

    public override string Id => "vantor_start_game";
}

/// <summary>Reports revenue to the attribution service. Not used by the game.</summary>
public sealed class PurchaseAnalyticsEvent(int amount, string currency, string transactionId) : DefaultDataAnalyticsEvent
{
    public override AnalyticsProviderTypes Providers => AnalyticsProviderTypes.AttributionAnalytics;

    public override string Id => Environment.Services.Attribution?.PurchaseEventToken ?? "";

    protected override void SetupData(Dictionary<string, object?> data)
    {
        base.SetupData(data);
        // Boxed as an int, and AttributionAnalytics unboxes it with an int cast; another numeric
        // type here would throw there.
        data[AttributionAnalytics.AMOUNT_KEY] = amount;
        data[AttributionAnalytics.CURRENCY_KEY] = currency;
        data[AttributionAnalytics.TRANSACTION_ID_KEY] = transactionId;
    }
}
