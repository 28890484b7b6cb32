using Korvex.Engine.Animation;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Vantor.Core.Submissions.Controllers;
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Submissions.DisplayElements;

/// <summary>Base of the popups that sell what a submission still needs. Runs one purchase at a time.</summary>
public abstract class SubmissionFeedbackPopup : Component
{
    [Authored] private Animator _animator = null!;

    private IErrorsService _errorsService = null!;

    protected SubmissionValidationFeedbackController FeedbackController { get; private set; } = null!;

    protected IUiDirector UiDirector { get; private set; } = null!;

    protected IInventoryDataReader Inventory { get; private set; } = null!;

    protected LocaDataReader Texts { get; private set; } = null!;

    protected bool IsPurchasing { get; private set; }

    /// <summary>The player may close the popup or leave the scenario while a purchase runs.</summary>
    private bool IsOpen => !IsDestroyed && Owner.IsActiveInHierarchy;

    public void Show(bool value) => Owner.SetActive(value);

    /// <summary>Called by the close button and the area around the card.</summary>
    public void HideFullPopup() => FeedbackController.Show(false);

    protected void InitializePopup(SubmissionValidationFeedbackController feedbackController, IErrorsService errorsService)
    {
        FeedbackController = feedbackController;
        _errorsService = errorsService;
        UiDirector = QuendelContainer.Get<IUiDirector>();
        Inventory = DataReaders.Cache.Require<IInventoryDataReader>();
        Texts = DataReaders.Cache.Require<LocaDataReader>();
    }

    /// <summary>Animates the purchase, and shows a toast when it fails. <see cref="OnPurchased"/> follows if the popup is still open.</summary>
    protected void RunPurchase(Task purchase, Action logSuccess, Action<Exception> logFailure)
    {
        IsPurchasing = true;
        _animator.SetTrigger(AnimatorHashUtils.Purchase);
        TaskRunner.Start(
            purchase,
            () =>
            {
                IsPurchasing = false;
                logSuccess();
                if (!IsOpen) return;
                _animator.SetTrigger(AnimatorHashUtils.PurchaseSuccessful);
                OnPurchased();
            },
            error =>
            {
                IsPurchasing = false;
                logFailure(error);
                _errorsService.ShowToast(Texts.Tr("Submission_PurchaseFailed", "The purchase failed"), FailureAdvice.For(error, Texts));
                if (IsOpen) _animator.SetTrigger(AnimatorHashUtils.PurchaseFailed);
            });
    }

    protected abstract void OnPurchased();
}
