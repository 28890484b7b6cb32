/*
 * Reads build metadata and the balancing version from text resources when constructed; each read
 * goes through ReadResource, which hands a reader to a callback that fills the properties.
 * Environment.BuildInfo creates the instance on first use, and Environment.ReloadBalancingVersion
 * later repeats only the balancing part. An override in the preference store wins over the bundled
 * version. The override methods write only to that store, so the name in use stays the same until
 * LoadBalancingVersion runs again.
 */
using Korvex.Engine.Assets;
using Korvex.Engine.Devices;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.System;

public static partial class Environment
{
    /// <summary>Build metadata and the balancing version in use.</summary>
    public sealed class BuildJobInfo
    {
        public const string BALANCING_VERSION_OVERRIDE_PLAYER_PREFS_KEY = "BalancingVersionOverride";

        private string? _balancingVersionName;

        public BuildJobInfo()
        {
            ReadResource(ProjectPaths.CLIENT_VERSION_RESOURCES_PATH, reader => ClientVersion = reader.ReadLine()?.Trim());
            ReadResource(ProjectPaths.JOB_INFO_RESOURCES_PATH, reader =>
            {
                // The order of the lines is the file format: build version first, branch second. A
                // missing line replaces the placeholder with null, whereas a missing file leaves
                // the placeholder.
                BuildVersion = reader.ReadLine()?.Trim();
                BranchName = reader.ReadLine()?.Trim();
            });
            LoadBalancingVersion();
            if (!IsReleaseBuild)
                ReadResource(ProjectPaths.SCENARIO_EDITOR_BALANCING_VERSION_PATH, reader => ScenarioEditorBalancingVersionName = reader.ReadLine());
            if (!IsReleaseBuild)
                ReadResource(ProjectPaths.DEBUG_CHALLENGES_PATH, reader => DebugChallenges = ReadLines(reader));
        }

        /// <summary>Raised after every change of <see cref="BalancingVersionName"/>.</summary>
        public event Action? OnBalancingVersionChanged;

        public string? ClientVersion { get; private set; }

        public string? BuildVersion { get; private set; } = "[Build Version]";

        public string? BranchName { get; private set; } = "[Branch Name]";

        public string? BalancingVersionName
        {
            get => _balancingVersionName;
            set
            {
                _balancingVersionName = value;
                // Runs on every assignment, even of an equal name. The field is set first, so
                // handlers already read the new value.
                OnBalancingVersionChanged?.Invoke();
            }
        }

        public string? ScenarioEditorBalancingVersionName { get; set; }

        public string LocaVersion => "[Loca Version Number]";

        /// <summary>Names of challenges that developers can always enter; null in release builds.</summary>
        public List<string>? DebugChallenges { get; set; }

        private static IPreferenceStore Preferences => Machine.Preferences;

        /// <summary>Takes effect at the next start or soft reset.</summary>
        public void SetBalancingOverride(string overrideVersionName) =>
            Preferences.Set(BALANCING_VERSION_OVERRIDE_PLAYER_PREFS_KEY, overrideVersionName);

        /// <inheritdoc cref="SetBalancingOverride"/>
        public void ClearBalancingOverride() => Preferences.Delete(BALANCING_VERSION_OVERRIDE_PLAYER_PREFS_KEY);

        internal void LoadBalancingVersion()
        {
            // Any stored value that is not null wins, even an empty one. If the bundled resource
            // is needed but missing, the previous name stays and no event is raised.
            if (Preferences.Get(BALANCING_VERSION_OVERRIDE_PLAYER_PREFS_KEY) is { } version) BalancingVersionName = version;
            else ReadResource(ProjectPaths.BALANCING_VERSION_PATH, reader => BalancingVersionName = reader.ReadLine());
        }

        private static void ReadResource(string path, Action<TextReader> read)
        {
            if (App.Assets.LoadResource<TextAsset>(path) is not { } asset)
            {
                EngineLog.Error($"Could not find text asset for '{path}' in resources folder");
                return;
            }

            using var reader = new StringReader(asset.Text);
            read(reader);
        }

        /// <summary>
        /// Trimming also strips the "\r" of Windows line ends, and blank lines are dropped:
        /// "a\r\n\r\n b" gives "a" and "b".
        /// </summary>
        private static List<string> ReadLines(TextReader reader) =>
            [.. reader.ReadToEnd().Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)];
    }
}
