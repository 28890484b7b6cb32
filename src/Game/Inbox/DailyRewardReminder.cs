using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.System.LocalNotification;
using Nimbral.Common.Balancing.Model.Singleton.RecurrentReward;

namespace Korvex.Vantor.Meta.MessageInbox.Services;

/// <summary>Reminds the player of the next daily reward, one interval after the last one arrived.</summary>
public static class DailyRewardReminder
{
    public const int DAILY_REWARD_LOCAL_NOTIFICATION_ID = 21061988;

    private static readonly ResourceRef<RecurrentRewardResource> _reward =
        ResourceRef<RecurrentRewardResource>.Of("adcb0e1d-4ce2-421e-a970-7c2f19c1dc59");

    /// <summary>Replaces the pending reminder. Does nothing more when reminders are unavailable or the reward is not in the balancing data.</summary>
    public static void Schedule(ILocalNotificationService reminders)
    {
        if (DataReaders.Cache.Require<LocalNotificationDataReader>().GetNotification(DAILY_REWARD_LOCAL_NOTIFICATION_ID) is not null)
            reminders.CancelNotification(DAILY_REWARD_LOCAL_NOTIFICATION_ID);
        if (_reward.GetNull() is not { } reward || reminders.CreateNotification() is not { } reminder) return;

        var texts = DataReaders.Cache.Require<LocaDataReader>();
        reminder.Id = new LocalNotificationId(DAILY_REWARD_LOCAL_NOTIFICATION_ID);
        reminder.Title = texts.Tr("LocalNotification_DailyReward_Title");
        reminder.Body = texts.Tr("LocalNotification_DailyReward_Text");
        reminder.DeliveryTime = NextRewardDate(reward, Time.Provider.GetLocalNow().DateTime);
        reminders.ScheduleNotification(reminder);
    }

    /// <summary>One interval after the given time; null when the reward is not in the balancing data.</summary>
    public static DateTime? NextRewardDate(DateTime now) => _reward.GetNull() is { } reward ? NextRewardDate(reward, now) : null;

    public static DateTime NextRewardDate(RecurrentRewardResource reward, DateTime now) => reward.RecurrentTimeReference switch
    {
        RecurrentTimeReference.Month => now.AddMonths(reward.RecurrentRewardInterval),
        RecurrentTimeReference.Week => now.AddDays(7 * reward.RecurrentRewardInterval),
        RecurrentTimeReference.Day => now.AddDays(reward.RecurrentRewardInterval),
        RecurrentTimeReference.Hour => now.AddHours(reward.RecurrentRewardInterval),
        RecurrentTimeReference.Minute => now.AddMinutes(reward.RecurrentRewardInterval),
        _ => now.AddHours(1),
    };
}
