using Korvex.Engine;
using Korvex.Engine.Animation;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Utilities;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.Structures.HUD;

/// <summary>A pin over a structure that still has to be bought, showing the currency it costs. It faces the camera.</summary>
public sealed class NotOwnedStructureMarker : Component
{
    [Authored] private Animator _animator = null!;
    [Authored] private Image _currencyImage = null!;
    [Authored] private Sprite _cashIcon = null!;
    [Authored] private Sprite _diamondsIcon = null!;

    public void Show(ResourceRef<StructureResource> resourceRef)
    {
        _currencyImage.Sprite = resourceRef.Get().CostsSoftCurrency() ? _cashIcon : _diamondsIcon;
        Show();
    }

    public void Show() => _animator.SetBool("Visible", true);

    public void Hide() => _animator.SetBool("Visible", false);

    protected override void OnLateUpdate()
    {
        if (Camera.Main is { } camera && Transform.Rotation != camera.Transform.Rotation) Transform.Rotation = camera.Transform.Rotation;
    }
}
