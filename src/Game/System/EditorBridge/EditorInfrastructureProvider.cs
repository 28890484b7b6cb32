using Korvex.Library.Logging;
using Korvex.Vantor.System.Logging;

namespace Korvex.Vantor.System.EditorBridge;

/// <summary>Gives authoring tools access to the running game.</summary>
public static class EditorInfrastructureProvider
{
    private static readonly ILogger _logger = LoggerProvider.Get<NullEditorInfrastructureProvider>();
    private static readonly NullEditorInfrastructureProvider _instance = new();

    public static IEditorInfrastructureProvider Instance
    {
        get => _instance;
        set => _logger.Error("Can't set EditorBridge instance outside of editor");
    }
}
