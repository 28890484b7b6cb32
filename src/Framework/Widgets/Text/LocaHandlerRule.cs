using Korvex.Engine;
using Korvex.Engine.Content;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.UI.TextTools;

/// <summary>Reports label texts that a text id replaces at run time: editing them would change nothing.</summary>
internal sealed class LocaHandlerRule : IContentRule
{
    public void Check(ContentCheck check)
    {
        foreach (var (entry, handler) in check.FindComponents<LocaHandler>())
            if (handler.LocaIdent.Length > 0 && handler.GetComponent<Label>() is { Text.Length: > 0 } label)
                check.Report(entry, $"the text '{label.Text}' of {PathOf(label.Owner)} is never shown: '{handler.LocaIdent}' replaces it");
    }

    private static string PathOf(SceneObject at) => at.Parent is { } parent ? $"{PathOf(parent)}/{at.Name}" : at.Name;
}
