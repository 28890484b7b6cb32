/*
 * Fills the host's frame phases with the work of the engine's subsystems, once, at the end of the
 * host's constructor. EngineHost.Step fixes the order of the phases; within a phase, callbacks run
 * in the order of the calls here, so moving a line can change behaviour.
 */
using Korvex.Engine.Animation;
using Korvex.Engine.Graphics;
using Korvex.Engine.Input;
using Korvex.Engine.Sound;
using Korvex.Engine.Splines;
using Korvex.Engine.Ui;

namespace Korvex.Engine;

/// <summary>Registers the engine's per-frame subsystems with a new host, in execution order.</summary>
internal static class EngineSubsystems
{
    public static void AddTo(EngineHost host)
    {
        host.AddStep(FrameStep.Pointer, PlayerInput.Read);
        host.AddStep(FrameStep.Pointer, CanvasList.FollowWindow);
        host.AddStep(FrameStep.Pointer, EventSystem.Step);
        host.AddStep(FrameStep.Touch, MouseFingers.Step);
        host.AddStep(FrameStep.Completions, TextEntryOverlay.Step);
        // The lambda looks up Current in each frame instead of binding the instance that exists at
        // registration.
        host.AddStep(FrameStep.Completions, static () => SoundStage.Current.Advance());
        host.AddStep(FrameStep.Animation, static () => AnimatorList.Current.Run());
        // Layout comes after the late updates, and thus after the Animation phase; this entry
        // precedes LayoutQueue.Run so that poses are set first.
        host.AddStep(FrameStep.Layout, static () => AnimatorList.Current.PoseNewlyEnabled());
        host.AddStep(FrameStep.Layout, LayoutQueue.Run);
        host.AddStep(FrameStep.Meshes, MeshQueue.BuildAll);
        host.AddStep(FrameStep.Meshes, SplineRibbon.BuildOutdated);
        host.AddStep(FrameStep.Cameras, static () => CameraList.Current.CullAll());
        host.AddStep(FrameStep.Cameras, static () => SoundStage.Current.UpdateMix());
        DrawListContributors.Current.Add(new WorldCanvases());
        // Quit runs the End phase once more after clearing the scenes, so preferences changed
        // during shutdown are flushed too.
        host.AddStep(FrameStep.End, host.Services.Preferences.Flush);
    }
}
