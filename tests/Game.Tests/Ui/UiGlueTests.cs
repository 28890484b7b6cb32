using System.Reflection;
using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Utilities.UI;
using Korvex.Vantor.Global.UI;

namespace Korvex.Vantor.Tests.Ui;

/// <summary>The small components that screens are authored with.</summary>
public sealed class UiGlueTests : IDisposable
{
    private readonly TestHost _host = new();

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData(0.2f, 0.8f, -0.5f, 0.2f)]
    [InlineData(0.2f, 0.8f, 0.25f, 0.35f)]
    [InlineData(0.2f, 0.8f, 2, 0.8f)]
    [InlineData(0.6f, 0.4f, 1, 0.6f)]
    public void A_capped_bar_fills_only_its_range(float min, float max, float progress, float fill)
    {
        var bar = Create<CappedProgressBar>(("_minValue", min), ("_maxValue", max));
        var image = bar.Owner.AddComponent<Image>();

        bar.SetProgressPercentage(progress);

        Assert.Equal(fill, image.FillAmount, 0.0001f);
    }

    [Theory]
    [InlineData(RuntimeEnvironment.Editor, true)]
    [InlineData(RuntimeEnvironment.Editor | RuntimeEnvironment.Build, false)]
    [InlineData(RuntimeEnvironment.ReleaseBuild, false)]
    public void Only_the_build_flags_hide_an_object(RuntimeEnvironment flags, bool staysActive) =>
        Assert.Equal(staysActive, Create<HideInEnvironment>(("_runtimeEnvironment", flags)).Owner.IsActive);

    [Theory]
    [InlineData(EngineSteps.Awake, 0, 0)]
    [InlineData(EngineSteps.Start, 1, 1)]
    [InlineData(EngineSteps.FrameAfterStart, 2, 2)]
    [InlineData(EngineSteps.TimeAfterStart, 11, 12)]
    public void A_late_enabler_waits_for_its_step(EngineSteps step, int earliestFrame, int latestFrame)
    {
        var target = Create<CappedProgressBar>();
        target.Enabled = false;
        Create<LateEnabler>(("_toEnable", target), ("_enableOn", step));

        var frames = 0;
        for (; !target.Enabled && frames < 100; frames++) _host.Run(1, seconds: 0.1f);

        Assert.InRange(frames, earliestFrame, latestFrame);
    }

    private static T Create<T>(params (string Field, object Value)[] authored)
        where T : Component, new()
    {
        var owner = new SceneObject(typeof(T).Name, new RectTransform());
        owner.SetActive(false);
        var component = owner.AddComponent<T>();
        foreach (var (field, value) in authored) typeof(T).GetField(field, BindingFlags.Instance | BindingFlags.NonPublic)!.SetValue(component, value);
        owner.SetActive(true);
        return component;
    }
}
