using Korvex.Engine;

namespace Korvex.Library.Localization;

/// <summary>Texts of one language by loca id, as they are written in a ".texts" file. Several make up a language.</summary>
public sealed class TextTable(IReadOnlyDictionary<string, string> texts) : EngineObject
{
    public IReadOnlyDictionary<string, string> Texts => texts;
}
