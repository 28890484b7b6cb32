/*
 * Applies one playback action to authored particle systems when a clip event calls a public
 * method. The methods that take a name resolve it through SelectOrWarn as an index or object name,
 * and the All methods take the whole list through SelectAll. Either way the systems found go to
 * Apply, which maps the ParticleEventType to the engine call.
 */
using Korvex.Engine;
using Korvex.Engine.Graphics;

namespace Korvex.Quendel.Gameplay.AnimationEventHandler;

/// <summary>Lets clip events play, pause, stop and clear particle systems.</summary>
[SingleOnObject]
public sealed class AnimationEventControlParticleSystems : AnimationEventBase
{
    private const string Noun = "ParticleSystem";

    [Authored] private List<ParticleSystem?> _particleSystems = [];

    /// <summary>What an event does to the particle system.</summary>
    public enum ParticleEventType
    {
        Play = 0,
        Pause = 1,
        Stop = 2,
        Clear = 3,
    }

    public void PlayPfx(string name) => HandlePfx(name, ParticleEventType.Play);

    public void PausePfx(string name) => HandlePfx(name, ParticleEventType.Pause);

    public void StopPfx(string name) => HandlePfx(name, ParticleEventType.Stop);

    public void ClearPfx(string name) => HandlePfx(name, ParticleEventType.Clear);

    public void PlayPfxAll() => HandlePfxAll(ParticleEventType.Play);

    public void PausePfxAll() => HandlePfxAll(ParticleEventType.Pause);

    public void StopPfxAll() => HandlePfxAll(ParticleEventType.Stop);

    public void ClearPfxAll() => HandlePfxAll(ParticleEventType.Clear);

    /// <summary>
    /// An empty list, which the selection returns after warning, makes this do nothing.
    /// </summary>
    private static void Apply(List<ParticleSystem> systems, ParticleEventType type)
    {
        foreach (var system in systems)
        {
            switch (type)
            {
                case ParticleEventType.Play: system.Play(); break;
                case ParticleEventType.Pause: system.Pause(); break;
                case ParticleEventType.Stop: system.Stop(); break;
                case ParticleEventType.Clear: system.Clear(); break;
            }
        }
    }

    /// <summary>
    /// The operation in a warning is built from the enum member, so Play gives "PlayPfx" and
    /// renaming a member changes the log text. A name shared by several systems acts on them all.
    /// </summary>
    private void HandlePfx(string name, ParticleEventType type) => Apply(SelectOrWarn(_particleSystems, name, $"{type}Pfx", Noun), type);

    private void HandlePfxAll(ParticleEventType type) => Apply(SelectAll(_particleSystems, $"{type}PfxAll", Noun), type);
}
