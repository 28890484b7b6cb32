/*
 * Shows one active filter as a badge and passes clicks to its subscribers. Show stores a tag and
 * displays its name through ShowText, which also serves callers that have only a text. Hide drops
 * the click handlers, so a badge can be reused for another filter without calling the old one. The
 * shown flag keeps the animator from being triggered twice for the same state.
 */
using Korvex.Engine.Animation;
using Korvex.Vantor.Utilities;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Core.FilterMenu.DisplayElements;

/// <summary>One badge of the active-filters bar. Clicking it removes the filter.</summary>
public sealed class ActiveFilterDisplay : Component
{
    private static readonly ILogger _logger = LoggerProvider.Get<ActiveFilterDisplay>();

    [Authored] private Label _label = null!;
    [Authored] private Animator _animator = null!;
    /// <summary>
    /// Handed to the click handlers. ShowText does not change it, so a handler for a plain text
    /// must not rely on it.
    /// </summary>
    private ResourceRef<AbstractTagResource> _filteredTag;
    private bool _isShown;

    public event Action<ResourceRef<AbstractTagResource>>? OnFilterClicked;

    public string LabelText => _label.Text;

    public void Show(ResourceRef<AbstractTagResource> tagRef)
    {
        _filteredTag = tagRef;
        if (tagRef.GetNull() is { } tag)
        {
            ShowText(tag.GetLocalizedName());
            return;
        }

        _logger.Error("Could not resolve balancing for tag '{0}'", tagRef);
        _label.Text = "Invalid tag";
    }

    /// <summary>The newest badge comes first in the bar.</summary>
    public void ShowText(string labelText)
    {
        _label.Text = labelText;
        if (!_isShown) _animator.TriggerShown(true);
        _isShown = true;
        Owner.SetSiblingIndex(0);
    }

    public void Hide()
    {
        if (_isShown) _animator.TriggerShown(false);
        _isShown = false;
        // Done even if the badge was already hidden, so the next user starts without old
        // subscribers.
        DropHandlers();
    }

    public void DropHandlers() => OnFilterClicked = null;

    /// <summary>Bound to the badge's button.</summary>
    public void OnClick() => OnFilterClicked?.Invoke(_filteredTag);
}
