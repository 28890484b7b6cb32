using System.Globalization;
using Korvex.Engine.Devices;
using Korvex.Vantor.Meta.MessageInbox.Services;

namespace Korvex.Vantor.System.Startup.AreaSteps;

/// <summary>Requests the inbox, with the daily reward when that is due. The menu opens without waiting for it.</summary>
public sealed class SetupMessageInboxDataStep(LoadingStepInitParams initParams)
    : MenuRequestStep(MetaSteps.RequestMessageInboxStep, initParams)
{
    /// <summary>Unix milliseconds, as decimal text. Belongs to the account, so it is deleted with the stored login.</summary>
    public const string NextCheckKey = "DailyRewardNextCheckTime";

    private readonly IPreferenceStore _preferences = Machine.Preferences;

    protected override void StartRequests() => TaskRunner.Start(
        InitParams.ServiceLocator.Require<IMessageInboxService>().GetMessageInboxList(IsDailyRewardDue()), StoreNextCheck, OnRequestFailed);

    private static bool IsDate(long milliseconds) => milliseconds >= 0 && milliseconds <= DateTimeOffset.MaxValue.ToUnixTimeMilliseconds();

    /// <summary>Ignores a date more than one interval ahead: it was stored while the computer's clock was ahead.</summary>
    private DateTimeOffset? ReadNextCheck()
    {
        if (!long.TryParse(_preferences.Get(NextCheckKey), CultureInfo.InvariantCulture, out var stored) || !IsDate(stored)) return null;
        var next = DateTimeOffset.FromUnixTimeMilliseconds(stored);
        return next.UtcDateTime > DailyRewardReminder.NextRewardDate(Time.UtcNow) ? null : next;
    }

    private bool IsDailyRewardDue()
    {
        if (ReadNextCheck() is not { } next) return true;
        var now = Time.UtcNow;
        var isDue = next.UtcDateTime < now;
        Logger.Debug("Daily reward startup step: next check date: [{0}] current date: [{1}] need to check: [{2}]", next, now, isDue);
        return isDue;
    }

    private void StoreNextCheck(long? nextCheck)
    {
        if (nextCheck is not { } next || !IsDate(next)) return;
        _preferences.Set(NextCheckKey, next.ToString(CultureInfo.InvariantCulture));
        Logger.Debug("Saving daily reward next check date {0}", DateTimeOffset.FromUnixTimeMilliseconds(next));
    }
}
