using Korvex.Engine;
using Korvex.Engine.Content;
using Korvex.Engine.Ui;
using Korvex.Library.Localization;

namespace Korvex.Quendel.UI.TextTools;

/// <summary>
/// Reports text ids without a text, which players would see in braces, and label texts that a text id replaces at run time: editing
/// them would change nothing.
/// </summary>
internal sealed class LocaHandlerRule : IContentRule
{
    public void Check(ContentCheck check)
    {
        var texts = TextTable.FindIds(check);
        foreach (var (entry, handler) in check.FindComponents<LocaHandler>())
        {
            if (handler.LocaIdent.Length == 0) continue;
            if (texts?.Contains(handler.LocaIdent) == false) check.Report(entry, $"{PathOf(handler.Owner)}: there is no text '{handler.LocaIdent}'");
            if (handler.GetComponent<Label>() is { Text.Length: > 0 } label)
                check.Report(entry, $"the text '{label.Text}' of {PathOf(label.Owner)} is never shown: '{handler.LocaIdent}' replaces it");
        }
    }

    private static string PathOf(SceneObject at) => at.Parent is { } parent ? $"{PathOf(parent)}/{at.Name}" : at.Name;
}
