/*
 * Plays the game and checks its sound in two ways: by the names of the clips whose sources are
 * playing, and by the peak of the samples that the mixer puts out. The first way shows what was
 * triggered, the second what is audible, and a muted source differs between them. Listen needs a
 * SoundMix to be set on the stage beforehand. For short sounds an Ear collects names on each
 * update, so that a clip which ends between two checks is not missed.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Sound;
using Korvex.Engine.Ui;
using Korvex.Quendel.Audio.AudioManager;
using Korvex.Quendel.Core;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Global.Audio;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.EndToEnd.Audio;

/// <summary>What the player hears, from the real mixer and the authored clips.</summary>
public sealed class SoundTests
{
    private static readonly string[] _menuMusic = ["Music_Menu", "Music_Menu_Melody"];

    private static List<string> Playing => Ear.Playing;

    /// <summary>
    /// Sorted, because the order in which sources are found says nothing about the music.
    /// </summary>
    private static IEnumerable<string> Music => Playing.Where(static clip => clip.StartsWith("Music", StringComparison.Ordinal)).Order();

    [Fact]
    public void The_menu_has_music_and_clicks_until_they_are_switched_off_and_remembers_that()
    {
        using var game = new PlayedGame();
        SoundStage.Current.Mix = new SoundMix(8000);
        game.StartInMenu();
        game.Host.RunUntil(static () => Playing.Contains("Music_Menu"));
        Assert.InRange(Listen(game), 0.002f, 0.7f);

        game.Ui.Press("Main_SidePanel/Settings");
        game.Host.RunUntil(static () => Playing.Contains("Sound_Click"), limit: 1);
        game.Host.RunUntil(static () => Find.Named("Faq") is not null);
        game.WaitForMenu();
        game.Ui.Press("Music/Switch");
        // Sounds are still on while the music goes off, so the first 0.4 s may hold the click of
        // the switch; the next 0.4 s must be silent.
        Assert.InRange(Listen(game), 0.02f, 0.7f);
        Assert.Equal(0, Listen(game));

        game.Ui.Press("Sounds/Switch");
        // The result is dropped: this lets what still sounds run out before the next press is
        // judged.
        Listen(game);
        game.Ui.Press("Settings/Card/Close");
        Assert.Equal(0, Listen(game));

        // The mixer outlives a restart, so it is turned up to prove that the stored choices mute it.
        foreach (var group in QuendelContainer.Get<IAudioManager>().Mixer!.Groups) group.Level = 0;
        game.Restart();
        game.StartInMenu();
        game.OpenTab("Shop");
        // The output is silent although both music clips are playing, so muting acts on the level
        // and does not stop the sources.
        Assert.Equal(0, Listen(game));
        Assert.Equal(_menuMusic, Music);
        Assert.Empty(game.Host.Log.Errors);
    }

    [Fact]
    public void Unmuting_restores_the_level_from_before_the_first_mute()
    {
        using var game = new PlayedGame();
        game.StartInMenu();
        var manager = QuendelContainer.Get<IAudioManager>();
        var service = game.Require<IAudioService>();
        manager.SetVolume(AudioMixerConstants.Sounds, 0.5f);

        service.MuteSounds(true);
        service.MuteMusic(true);
        // By now the sounds are at 0. If this second mute stored that level, unmuting would bring
        // back 0 and not 0.5.
        service.MuteSounds(true);
        service.MuteSounds(false);

        Assert.Equal((0.5f, 0f), (manager.GetVolume(AudioMixerConstants.Sounds), manager.GetVolume(AudioMixerConstants.Music)));
    }

    [Fact]
    public void Every_building_tool_plays_its_sound()
    {
        using var board = new TestBoard();
        var heard = Ear.Create().Heard;
        var shelf = new ShelfPlayer(board);
        Assert.Equal(["Music_Building", "Music_Building_Clarinet", "Music_Building_Vibes"], Music);

        // The steps build on each other: the road drawn here is what the kiosk snaps to, and the
        // bulldozer later removes the kiosk and the trees.
        Hears("Sound_Draw", () => board.DrawRoad(new(-30, 0), new(30, 0)));
        Hears("Sound_Road", board.Confirm);
        // A road of only 3 m is refused; it is cancelled afterwards so that it does not disturb
        // the next tool.
        Hears("Sound_Refused", () => board.DrawRoad(new(-20, 30), new(-17, 30)));
        board.Cancel();

        shelf.Open(BuildToolType.Structures);
        Hears("Sound_PickUp", () => shelf.PickUp(BoardBrushing.Kind("Kiosk")));
        board.MoveTo(new Vector2(0, 40));
        // Comes from 40 m to 8 m beside the road, close enough to snap.
        Hears("Sound_Snap", () => board.MoveTo(new Vector2(0, 8)));
        Hears("Sound_SetDownSmall", board.Release);
        shelf.PickUp(BoardBrushing.Kind("Cottage"));
        board.MoveTo(new Vector2(40, 40));
        Hears("Sound_SetDown", board.Release);
        shelf.PickUp(BoardBrushing.Kind("Church"));
        board.MoveTo(new Vector2(-40, 50));
        Hears("Sound_SetDownLarge", board.Release);
        shelf.Open(BuildToolType.Brushes);
        shelf.ChooseBrush("Trees");
        Hears("Sound_Plant", () => board.Drag(new(-20, -30), new(20, -30)));

        shelf.Open(BuildToolType.Bulldozing);
        shelf.ChooseBulldozer("Structures");
        // Aims at the spot where the kiosk was set down.
        Hears("Sound_Remove", () => board.Drag(new Vector2(0, 8)));
        shelf.ChooseBulldozer("Nature");
        Hears("Sound_Uproot", () => board.Drag(new(-20, -30), new(20, -30)));
        Assert.Contains("Sound_Bulldozer", heard);
        // The bulldozer's sound has to end with the drag and must not go on as a loop.
        board.Host.RunUntil(static () => !Playing.Contains("Sound_Bulldozer"), limit: 1);
        Assert.Empty(board.Errors);

        void Hears(string clip, Action action)
        {
            // Lets earlier sounds end first. A clip that was still playing would enter the set
            // again after Clear and pass for the result of the action.
            board.Host.Run(60);
            Assert.DoesNotContain(clip, Playing);
            heard.Clear();
            action();
            board.Host.RunUntil(() => heard.Contains(clip), limit: 1);
        }
    }

    [Fact]
    public void The_structure_that_reaches_the_minimum_plays_a_star_but_loading_a_finished_town_does_not()
    {
        using var board = new TestBoard("Meadow");
        var heard = Ear.Create().Heard;
        // Four benches stay one short of the five that the challenge asks for; the fifth, at x =
        // 32, brings the star.
        for (var i = 0; i < 4; i++) board.Put("Bench", 8 * i, 0);
        board.Host.Run(50);
        Assert.DoesNotContain("Sound_Star", heard);

        board.Put("Bench", 32, 0);
        board.Host.RunUntil(() => heard.Contains("Sound_Star"), limit: 1);

        board.Reload();
        Assert.Equal("5/5", board.Ui.TextOf("Challenge/Progress/Count"));
        // A new Ear starts with an empty set, so the star from before the reload cannot count.
        heard = Ear.Create().Heard;
        board.Put("Bench", 40, 0);
        board.Host.Run(50);
        Assert.DoesNotContain("Sound_Star", heard);
        Assert.Empty(board.Errors);
    }

    [Fact]
    public void A_land_has_its_soundscape_until_the_player_leaves()
    {
        using var board = new TestBoard("Harbour");
        board.Host.RunUntil(static () => Playing.Contains("Ambience_Waves"));

        board.Service<IGameAreaService>().LoadContext(GameArea.Meta, "");
        board.Game.WaitForMenu();
        board.Host.Run(100);

        // Compares all clips and not only the music, so neither the waves nor the music for
        // building may be left.
        Assert.Equal(_menuMusic, Playing.Order());
        Assert.Empty(board.Errors);
    }

    [Fact]
    public void A_local_sound_is_quieter_from_afar()
    {
        using var board = new TestBoard();
        SoundStage.Current.Mix = new SoundMix(8000);
        // Without this the music, which does not depend on the place, would hide the difference.
        board.Game.Require<IAudioService>().MuteMusic(true);
        var place = new SceneObject("Place").Transform;
        // Starts at the listener itself, then moves 300 m away for the second measurement.
        place.Position = AudioListener.Current!.Transform.Position;
        QuendelContainer.Get<IAudioManager>().PlayLoop("Bulldozer", place, attach: true);
        var near = Listen(board.Game);

        place.Position += new Vector3(0, 0, 300);

        // The lower bound matters: with silence on both sides the comparison below would hold as
        // well.
        Assert.InRange(near, 0.001f, 1f);
        Assert.InRange(Listen(board.Game), 0, near / 2);
    }

    [Fact]
    public void The_test_bench_plays_any_sound()
    {
        using var game = new PlayedGame();
        game.OpenTestBench();
        foreach (var (sound, clip) in new[] { ("LevelUp", "Sound_LevelUp"), ("Soundscape_Meadow", "Ambience_Wind") })
        {
            var list = Find.Named("Sound")!.GetComponent<Dropdown>()!;
            list.Value = list.Options.ToList().IndexOf(sound);

            game.Ui.Press("Sounds/Play");
            game.Host.RunUntil(() => Playing.Contains(clip), limit: 1);
            game.Ui.Press("Sounds/Stop");
            game.Host.RunUntil(() => !Playing.Contains(clip), limit: 1);
        }
    }

    /// <summary>Plays for 0.4 s and returns the peak of the output, without the first 20 ms in which a change takes effect.</summary>
    private static float Listen(PlayedGame game)
    {
        // One frame of 20 ms at 8000 Hz is 160 samples, times two channels.
        var block = new float[320];
        var peak = 0f;
        for (var frame = 0; frame < 20; frame++)
        {
            game.Host.Run();
            SoundStage.Current.Mix!.Read(block);
            if (frame > 0) peak = Math.Max(peak, block.Max(Math.Abs));
        }

        return peak;
    }
}
