/*
 * Builds the inbox's object graph during startup and makes it available through the reader cache
 * and the service locator. One MessageInboxDataList sits behind both the writer and the reader, so
 * what the service writes is what the views read. Offline mode replaces only the inbox API; the
 * recurrent reward API uses the transport in either mode.
 */
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Global.User.Services;
using Korvex.Vantor.Meta.MessageInbox;
using Korvex.Vantor.Meta.MessageInbox.Data;
using Korvex.Vantor.Meta.MessageInbox.Services;
using Korvex.Vantor.System.LocalNotification;
using Nimbral.ClientAPI.InboxMessage;
using Nimbral.ClientAPI.RecurrentReward;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Binds the inbox service and greets a new player. The main menu fetches the messages.</summary>
public sealed class SetupMessageInboxDomainStep(LoadingStepInitParams initParams) : BaseLoadingStep(
    ApplicationSteps.MessageInbox, [ApplicationSteps.RestService, ApplicationSteps.Inventory, ApplicationSteps.LocalNotification], initParams)
{
    protected override void RunLogicInternal()
    {
        var model = new MessageInboxDataList();
        var reader = new MessageInboxDataReader(model);
        DataReaders.Cache.Add(reader);
        // Passed as a delegate, not called here, so the reader stays in the cache when this method
        // returns.
        InitParams.RegisterResponse(DataReaders.Cache.Remove<MessageInboxDataReader>);

        var services = InitParams.ServiceLocator;
        var transport = services.Require<IVantorRestServiceAsync>();
        var service = new MessageInboxService(
            new MessageInboxDataWriter(model),
            reader,
            Environment.IsOfflineMode ? new MockInboxMessageApiAsync() : new InboxMessageApiAsync(transport),
            new RecurrentRewardApiAsync(transport),
            services.Require<IInventoryService>(),
            services.Require<ILocalNotificationService>(),
            services.Require<IUserService>());
        services.Bind<IMessageInboxService>(service, Scope);
        if (!Environment.IsReleaseBuild) MessageInboxCheats.UseTransport(transport);

        // Require expects the user data reader to be in the cache before this step runs.
        if (DataReaders.Cache.Require<UserDataReader>().IsNewUser()) service.CreateWelcomeMessage();
        OnSuccess();
    }
}
