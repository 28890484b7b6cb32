using Korvex.Vantor.System.Persistence;

namespace Korvex.Vantor.System.Bootstraps;

/// <summary>Opens any scene for viewing only.</summary>
public sealed class EmptySceneContext(
    string sceneName, RuntimeDataCache runtimeDataCache, ServiceLocator serviceLocator, IReadOnlyList<GameArea> contextHistory)
    : DevelopmentSceneContext(LoggerProvider.Get<EmptySceneContext>(), sceneName, runtimeDataCache, serviceLocator, contextHistory);
