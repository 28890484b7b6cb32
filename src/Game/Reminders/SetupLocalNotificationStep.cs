/*
 * Builds the shade, its banner presenter, the rule model with reader and writer, and the service,
 * then adds three rules. It depends on the balancing step because the limits come from there. The
 * service and this step share one writer, so rules added after the binding still go through the
 * writer the service holds.
 */
using Korvex.Vantor.System.LocalNotification;
using Vantor.Common.Balancing.Model.LocalNotification;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Creates the reminder service with its rules from the balancing.</summary>
public sealed class SetupLocalNotificationStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.LocalNotification, [ApplicationSteps.Balancing], initParams)
{
    protected override void RunLogicInternal()
    {
        var shade = new NotificationShade(Machine.Folders.InPersistent("reminders.bin"), Time.Provider);
        InitParams.RegisterResponse(shade.Dispose);
        // The shade starts a one-second timer when created and removes a due reminder before
        // raising it, so the presenter must subscribe before the first check, or an overdue
        // reminder would vanish without a banner.
        InitParams.RegisterResponse(new ReminderPresenter(shade).Dispose);

        var model = new LocalNotificationDataModel();
        var writer = new LocalNotificationDataWriter(model);
        DataReaders.Cache.Add(new LocalNotificationDataReader(model));
        InitParams.RegisterResponse(DataReaders.Cache.Remove<LocalNotificationDataReader>);
        InitParams.ServiceLocator.Bind<ILocalNotificationService>(new LocalNotificationService(writer, shade), Scope);

        var limits = Balancing.Singleton<LocalNotificationSingleton>();
        writer.AddRule(new LocalNotificationSnoozeTimeRule(
            new TimeSpan(limits.SnoozeStartHour, limits.SnoozeStartMinutes, 0), new TimeSpan(limits.SnoozeEndHour, limits.SnoozeEndMinutes, 0)));
        writer.AddRule(new LocalNotificationCooldownRule(limits.CooldownBetweenNotificationsInMinutes));
        writer.AddRule(new MaxDailyLocalNotificationsRule(limits.MaxDailyNotifications));
        OnSuccess();
    }
}
