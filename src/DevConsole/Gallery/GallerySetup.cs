/*
 * Builds a logger and a text service for one language by hand, binds them in the container with
 * the routine runner and the widget settings, and then initialises colours and text styles from
 * authored assets. Everything happens in OnCreated, so components created later find the bindings
 * in place.
 */
using Korvex.Engine;
using Korvex.Library.Compression;
using Korvex.Library.IO;
using Korvex.Library.Localization;
using Korvex.Library.Logging;
using Korvex.Library.Serializer.Protobuf;
using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Quendel.ColorManager;
using Korvex.Quendel.Core;
using Korvex.Quendel.Core.Logging;
using Korvex.Quendel.UI.TextStyleManager;
using Korvex.Quendel.UI.Widgets.GlobalConfigs;

namespace Korvex.Quendel.DevCon.Gallery;

/// <summary>Gives the widgets of the gallery what the game's start-up would give them. It must be the scene's first component.</summary>
public sealed class GallerySetup : Component
{
    private const string Language = "English";

    [Authored] private UiWidgetsGlobalConfigs _widgetConfigs = null!;
    [Authored] private ColorReferences _palette = null!;
    [Authored] private TextStyleReferences _textStyles = null!;
    [Authored] private TextTable _texts = null!;

    protected override void OnCreated()
    {
        var logger = new ConsoleLogger();
        var texts = new LocaCache();
        texts.AddLocaData(Language, new Dictionary<string, string>(_texts.Texts));
        // The table of loaders is empty, so the texts come from the cache filled above, under the
        // same language that the service is given below.
        var provider = new LocaProvider(logger, new Dictionary<string, IDataLoader>(), new NoneCompressor(), new ProtobufSerializer(), texts);

        // The type argument is written out to bind the interface; inferred from the variable, it
        // would be ConsoleLogger.
        QuendelContainer.Bind<ILogger>(logger);
        QuendelContainer.Bind<ILocaService>(new LocaService(logger, Language, provider));
        QuendelContainer.Bind<IRoutineRunner>(RoutineRunner.Instance);
        QuendelContainer.Bind<UiWidgetsGlobalConfigs>(_widgetConfigs);
        ColorBinding.Initialize(_palette);
        TextStyleBinding.Initialize(_textStyles, new AddressableAssetsProvider());
    }
}
