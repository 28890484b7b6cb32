/*
 * Checks how a device is rated and how the chosen quality level reaches a scene. The first test
 * writes device values into a TestHost and reads the level from DeviceQualityUtils. The second
 * loads a small scene, connects its controllers to the quality service and follows level changes
 * through to an object's active state and the bloom strength. Both depend on engine state held by
 * the host, so the host must exist before anything is read.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Testing;
using Korvex.Vantor.Global.Quality.Data;
using Korvex.Vantor.Global.Quality.Services;
using Korvex.Vantor.System.Controllers;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.System.ServiceWrappers;

namespace Korvex.Vantor.Tests;

public sealed class QualityTests
{
    /// <summary>
    /// The first two models settle the level by name, against what the numbers beside them suggest.
    /// For the others the values are rated together, and small steps across the limits matter: 24,
    /// 3500, 2500 and 1999 give VeryLow, while 29, 3501, 2501 and 2000 give Mid.
    /// </summary>
    [Theory]
    [InlineData("samsung SM-G960F", 20, 0, 0, 800, QualityLevel.High)]
    [InlineData("Sony G8441", 30, 8000, 8000, 3840, QualityLevel.Mid)]
    [InlineData("Acme X1", 28, 5000, 3000, 1920, QualityLevel.Low)]
    [InlineData("Acme X1", 24, 3500, 2500, 1999, QualityLevel.VeryLow)]
    [InlineData("Acme X1", 29, 3501, 2501, 2000, QualityLevel.Mid)]
    [InlineData("Acme X1", 28, 5501, 2500, 2000, QualityLevel.Low)]    // exactly 0.5 belongs to the lower level
    [InlineData("Acme X1", 29, 32000, 16000, 1920, QualityLevel.Mid)]
    [InlineData("Acme X1", 29, 32000, 16000, 2560, QualityLevel.High)]
    [InlineData("Acme X1", -1, 5501, 4001, null, QualityLevel.High)]   // strategies without an estimate do not count
    [InlineData("Desktop", -1, 16000, 6144, null, QualityLevel.High)]  // a gaming card
    [InlineData("Desktop", -1, 16000, -1, null, QualityLevel.Mid)]     // a chip that does not report its memory
    [InlineData("Desktop", -1, 16000, 0, null, QualityLevel.Low)]      // a software driver
    public void Detects_the_level_by_model_or_by_score(string model, int api, int memory, int graphics, int? side, QualityLevel expected)
    {
        using var host = new TestHost();
        // The detection takes no arguments and reads this device, so the values must be set before
        // the call.
        var device = host.Host.Services.Device;
        device.Model = model;
        device.ApiLevel = api;
        device.SystemMemoryMegabytes = memory;
        device.GraphicsMemoryMegabytes = graphics;
        // The side is the longer edge next to a fixed 720. Null leaves the resolution unknown, so
        // it takes no part in the rating.
        device.NativeResolution = side is null ? null : new Vector2(720, side.Value);

        Assert.Equal(expected, DeviceQualityUtils.GetDeviceQualityLevel());
    }

    [Fact]
    public void Scene_objects_and_bloom_follow_the_level_unless_it_is_blocked()
    {
        // Low switches bloom off and High switches it on. Birds is listed for High and Mid but not
        // for Low, so it should disappear there. It has two entries, so the one that does not
        // match the level must not hide it again.
        using var content = new ContentFolder(
            ("Volume.asset", "type: VolumeProfile\n_components: [{ Name: Bloom }]"),
            ("First.scene", """
                objects:
                - name: Sky
                  components:
                  - { type: PostVolume, _profile: { asset: Volume } }
                  - type: QualityBloomController
                    _sceneObjectQualities: [{ _qualityLevel: Low, _bloomActive: false }, { _qualityLevel: High, _bloomActive: true }]
                  - type: QualityController
                    _sceneObjectQualities: [{ _sceneObject: { at: Birds }, _qualityLevel: High }, { _sceneObject: { at: Birds }, _qualityLevel: Mid }]
                  children: [{ name: Birds }]
                """));
        using var host = content.Open();
        // The scene needs some frames to load, and the lookup below would return null before that.
        host.RunUntil(static () => Find.Named("Birds") is not null);
        var birds = Find.Named("Birds")!;
        // Bound before the controllers are initialized below, so that the factory is there when
        // they ask for it.
        GlobalServices.Bind(new NotificationHandlerFactory(new RecordingLogger()));
        var data = new QualitySettingsTransientData();
        var reader = new QualitySettingsDataReader(data);
        DataReaders.Cache.Add(reader);
        using var service = new QualitySettingsService(new QualitySettingsDataWriter(data), reader);
        var services = new ServiceLocator(new RecordingLogger());
        // The parent is Sky, which carries both controllers. They are initialized last, when the
        // reader is cached and the service exists.
        foreach (var controller in birds.Parent!.GetComponentsInChildren<IController>()) services.Initialize(controller);

        service.ForceQualityLevel(QualityLevel.Low, blockFurtherChanges: true);
        // Must have no effect, because the call before blocked further changes. Without the block
        // the level would leave Low and the checks below would fail.
        service.SetHighestQualityLevel();
        Assert.Equal((Quality.Low, false, 0f), (Quality.Level, birds.IsActiveInHierarchy, PostVolume.StrengthOf("Bloom")));

        // Forcing a level gets past the block that stopped SetHighestQualityLevel. Birds and bloom
        // must return, which shows that the controllers react to later changes and not just to
        // their first level.
        service.ForceQualityLevel(QualityLevel.High, blockFurtherChanges: false);
        Assert.Equal((Quality.High, true, 1f), (Quality.Level, birds.IsActiveInHierarchy, PostVolume.StrengthOf("Bloom")));
    }
}
