using Korvex.Engine.Assets;

namespace Korvex.Engine;

/// <summary>The running program and its content: the subset of the host that game code may use.</summary>
public static class App
{
    public static BuildFlavour Flavour => EngineHost.Current.Services.Flavour;

    public static IAssetSystem Assets => EngineHost.Current.Assets;

    /// <inheritdoc cref="EngineHost.AssetWriter"/>
    public static AssetWriter? AssetWriter => EngineHost.Current.AssetWriter;

    /// <inheritdoc cref="EngineHost.IsQuitting"/>
    public static bool IsQuitting => EngineHost.Current.IsQuitting;

    /// <inheritdoc cref="EngineHost.CanClose"/>
    public static Func<bool>? CanClose { get => EngineHost.Current.CanClose; set => EngineHost.Current.CanClose = value; }

    /// <inheritdoc cref="EngineHost.RequestQuit"/>
    public static void RequestQuit() => EngineHost.Current.RequestQuit();
}
