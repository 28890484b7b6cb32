using Korvex.Quendel.UI.UiSystem.UiElements;
using Nimbral.ClientAPI;
using Vantor.Common.Exceptions;

namespace Korvex.Vantor.System.ServiceWrappers;

/// <summary>Shows the goodbye popup when the backend is in maintenance mode.</summary>
public sealed class MaintenanceModeResponseHandler() : RestResponseHandler<Error>(order: 0)
{
    public static bool IsMaintenance(Exception? exception) =>
        exception is Error { ExceptionDTO: { } record } && record.Code == KnownErrors.Maintenance.UnderMaintenance.ErrorCode;

    /// <summary>The failed request has not returned to its caller yet, so the caller's own warning comes too late.</summary>
    public override void Subscription(Error response)
    {
        if (IsMaintenance(response)) SoftResetWarning.TemporaryInstance?.ExpectMaintenanceMessage();
        base.Subscription(response);
    }

    protected override void Handler(Error response)
    {
        EngineLog.Error($"Got the error! {response}");
        if (!IsMaintenance(response)) return;
        SoftResetWarning.TemporaryInstance?.Show(
            "Maintenance_InfoPopup_Goodbye_Title", "Goodbye", "Maintenance_InfoPopup_Goodbye_Text", "Thank you for playing!");
    }
}
