/*
 * Keeps one panel in step with the current text entry session. Each Step destroys a panel whose
 * session has ended or changed, then opens one if a session lacks it, so a switch completes within
 * a single step.
 */
using Korvex.Engine.Devices;

namespace Korvex.Engine.Ui;

/// <summary>Shows the open text entry above everything else, in place of a phone's keyboard.</summary>
internal sealed class TextEntryOverlay
{
    private static readonly HostValue<TextEntryOverlay> _current = new(static () => new TextEntryOverlay());

    private TextEntryPanel? _panel;

    public static void Step() => _current.Value.Run();

    private void Run()
    {
        var session = (EngineHost.Current.Services.TextEntry as TextEntries)?.Current;
        if (_panel is not null && !ReferenceEquals(_panel.Session, session))
        {
            EngineObject.Destroy(_panel.Owner);
            _panel = null;
        }

        if (session is not null && _panel is null) _panel = TextEntryPanel.Open(session);
    }
}
