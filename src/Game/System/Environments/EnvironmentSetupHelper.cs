/*
 * Copies a challenge's environment settings to the current sky, and to the post volume beside it
 * if there is one, then starts a routine on the sky that refreshes it later. Without a sky it logs
 * an error and changes nothing.
 */
using System.Collections;
using Korvex.Vantor.Core.Scenario.Data;

namespace Korvex.Vantor.System;

/// <summary>Applies a challenge's lighting to the loaded scenario.</summary>
public static class EnvironmentSetupHelper
{
    public static void SetupEnvironment(ChallengeSetupSettings challengeSetup)
    {
        if (SkyController.Current is not { } sky)
        {
            EngineLog.Error("There is no sky in the scene; the challenge's light cannot be set.");
            return;
        }

        var environment = challengeSetup.EnvironmentSettings;
        // Cleared here and assigned last, so the time and orbits change while no profile is set.
        sky.Profile = null;
        if (sky.GetComponent<PostVolume>() is { } volume) volume.Profile = environment.VolumeProfile;
        sky.DayTime = environment.DayTime;
        sky.Setup(environment.SunOrbit, environment.MoonEnabled, environment.MoonOrbit, environment.MoonPosition);
        sky.Profile = environment.Profile;
        sky.StartRoutine(RefreshNextFrame(sky));
    }

    private static IEnumerator RefreshNextFrame(SkyController sky)
    {
        yield return null;
        sky.UpdateSky();
    }
}
