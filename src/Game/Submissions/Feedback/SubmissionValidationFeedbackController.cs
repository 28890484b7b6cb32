using Korvex.Engine.Animation;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Core.Submissions.Data;
using Korvex.Vantor.Core.Submissions.DisplayElements;
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.RoutingData.Services;
using Korvex.Vantor.Global.Shops.Services;
using Korvex.Vantor.System.Startup.ScenarioSteps;
using Korvex.Vantor.Utilities;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Core.Submissions.Controllers;

/// <summary>Shows what a submission still needs: first each structure that is not owned, then the tickets.</summary>
public sealed class SubmissionValidationFeedbackController : Component, IController
{
    [Authored] private Animator _animator = null!;
    [Authored] private UnboughtStructuresDisplayElement _unboughtStructuresDisplayElement = null!;
    [Authored] private MissingTicketsDisplayElement _missingTicketsDisplayElement = null!;

    /// <summary>Prompts the player to press submit again once the last purchase has closed the popups.</summary>
    [Authored] private SceneObject? _paidHint;

    [Inject] private IStructureService _structureService = null!;
    [Inject] private SubmissionDataReader _submissionDataReader = null!;
    [Inject] private IStructuresDataReader _structuresDataReader = null!;
    [Inject] private IInventoryDataReader _inventoryDataReader = null!;
    [Inject] private IRoutingService _routingService = null!;
    [Inject] private IErrorsService _errorsService = null!;
    [Inject] private IInventoryService _inventoryService = null!;
    [Inject] private IShopService _shopService = null!;

    private ChallengeResource? _currentChallenge;

    public bool AreSubmissionRequirementsMet => AreAllStructuresPurchased && EnoughTicketsForSubmission;

    public bool AreAllStructuresPurchased => _structuresDataReader.GetNotOwnedStructuresCount() == 0;

    /// <summary>An unconfirmed submission may have taken the fee, which the backend does not charge again.</summary>
    public bool EnoughTicketsForSubmission =>
        _submissionDataReader.IsUnconfirmed()
        || _inventoryDataReader.GetLocalItemCount(BalancingConstants.TicketsBalancingRef) >= (_currentChallenge?.EntryCost?.Quantity ?? 0);

    public void InitializeController(ServiceLocator services)
    {
        _currentChallenge = CurrentChallenge.Resource;
        _routingService.ClearTicketsEarnedReturnToChallenge();
        _unboughtStructuresDisplayElement.Initialize(this, _inventoryService, _errorsService);
        _missingTicketsDisplayElement.Initialize(this, _routingService, _shopService, _errorsService, new ScenarioExit(services));
    }

    public void Show(bool value)
    {
        _unboughtStructuresDisplayElement.Show(false);
        _missingTicketsDisplayElement.Show(false);
        _paidHint?.SetActive(!value && Owner.IsActiveInHierarchy && AreSubmissionRequirementsMet);
        Owner.SetActive(value);
        _animator.TriggerShown(value);
        if (value) Populate();
    }

    /// <summary>
    /// Pays for unowned structures with copies that the bulldozer freed or the shop delivered. The inventory does not buy while
    /// one is in stock, so the popup's buy button would do nothing.
    /// </summary>
    public void UseCopiesInStock()
    {
        var kinds = _structuresDataReader.GetNotOwnedStructures().Select(id => _structuresDataReader.GetStructure(id).ResourceRef).ToHashSet();
        foreach (var kind in kinds) _structureService.UpdatePlacedNotOwnedStructureData(kind);
    }

    public void Populate()
    {
        EventSystem.Current.RequireNewClick();
        UseCopiesInStock();
        if (!AreAllStructuresPurchased)
        {
            _unboughtStructuresDisplayElement.Show(true);
            _unboughtStructuresDisplayElement.Populate(_structuresDataReader.GetNotOwnedStructures()[0]);
        }
        else if (!EnoughTicketsForSubmission)
        {
            _missingTicketsDisplayElement.Show(true);
            _missingTicketsDisplayElement.Populate(_currentChallenge!);
        }
        else
        {
            Show(false);
        }
    }
}
