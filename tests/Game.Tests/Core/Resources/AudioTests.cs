/*
 * Plays sounds through the audio handler of a booted game and checks which voices and volumes
 * result. The constructor boots a new TestGame for each test, and time passes only through
 * game.Run, so pauses, delays and fades can be checked to a fraction of a second. A test requests
 * a sound, lets time pass, and then looks at the returned voice, at PlayedSounds or at the errors
 * of the game.
 */
namespace Hedgerow.Tests;

public sealed class AudioTests : IDisposable
{
    readonly TestGame game = new();

    public AudioTests() => game.BootResources();

    /// <summary>
    /// Looked up at each use because the instance changes with every boot: after the restart in the
    /// test of the switches, this is the handler of the second game.
    /// </summary>
    static AudioHandler Audio => GameManager.instance.Audio;

    List<string> PlayedSounds => game.Machine.PlayedSounds;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The third request comes after the pause. For sfx_ShowPopup 0.05 seconds are too short and
    /// 0.15 are enough, so its limit lies between them; sfx_color_start may already restart after
    /// 0.05.
    /// </summary>
    [Theory]
    [InlineData("sfx_ShowPopup", 0.05, 1)]
    [InlineData("sfx_ShowPopup", 0.15, 2)]
    [InlineData("sfx_color_start", 0.05, 2)]
    public void An_effect_can_only_restart_after_its_limit(string name, double pause, int times)
    {
        MyAudioSource? first = Audio.PlayAudio(name);
        // A request within the limit returns the voice that is already playing and adds nothing to
        // PlayedSounds. If it did, the second row would count 3 sounds instead of 2.
        Assert.Same(first, Audio.PlayAudio(name));
        game.Run(pause);
        Audio.PlayAudio(name);
        Assert.Equal(Enumerable.Repeat(name, times), PlayedSounds);

        // Once the sound has ended, its voice is reused instead of a new one being created.
        game.Run(10);
        Assert.Same(first, Audio.PlayAudio(name));
    }

    [Fact]
    public void Switches_mute_their_kind_of_sound_at_once_and_are_kept_after_a_restart()
    {
        // The battle scene determines which music returns below: switching music on again starts
        // bgm_battle, not the bgm_main that the test played by hand.
        GameManager.instance.Scene.Run(GameManager.instance.Scene.LoadSceneAsync(new SceneChange(ESceneType.BattleScene)));
        game.Run(0.1);
        MyAudioSource music = Audio.PlayAudio("bgm_main", loop: true)!, effect = Audio.PlayAudio("sfx_ShowPopup")!;
        Audio.CanPlayBgAudio = false;
        Assert.Equal((false, true), (music.IsPlaying, effect.IsPlaying));
        Audio.CanPlayEffectAudio = false;
        Assert.False(effect.IsPlaying);
        Assert.Null(Audio.PlayAudio("sfx_ShowPopup"));

        Audio.CanPlayBgAudio = true;
        Assert.Equal("bgm_battle", PlayedSounds[^1]);
        // The first game has to quit before the second one takes over from it; the switches must
        // survive in what was stored.
        game.Quit();
        using var next = new TestGame(game);
        GameManager.Boot(next.World);
        next.RunUntil(() => GameManager.instance.Audio is not null);
        Assert.Equal((true, false), (Audio.CanPlayBgAudio, Audio.CanPlayEffectAudio));
    }

    [Fact]
    public void The_music_of_levels_continues_where_it_stopped()
    {
        // Three seconds of battle, three of city and three of battle again. Music that continues
        // is then at about 6 seconds, music that restarted only at about 3, hence the range from 4
        // to 6.1.
        foreach (ESceneType scene in (ESceneType[])[ESceneType.BattleScene, ESceneType.CityScene, ESceneType.BattleScene])
        {
            GameManager.instance.Scene.Run(GameManager.instance.Scene.LoadSceneAsync(new SceneChange(scene)));
            game.Run(3);
        }
        // Single also fails if the music of the city is still playing beside that of the battle.
        MyAudioSource music = Audio.GetPlayingAudio().Single();
        Assert.Equal(("bgm_battle", 1), (music.AudioName, music.Target!.Volume));
        Assert.InRange(music.Target.Position, 4, 6.1);
    }

    [Fact]
    public void A_delayed_sound_has_its_own_voice_and_can_be_stopped()
    {
        // Unlike immediate requests, which share a voice within the limit, these two are due only
        // 0.2 seconds apart and both play at 0.8 seconds.
        Audio.PlayAudio("sfx_ShowPopup", delay: 0.5f);
        Audio.PlayAudio("sfx_ShowPopup", delay: 0.7f);
        game.Run(0.8);
        Assert.Equal(2, Audio.GetPlayingAudio().Count);
        // This third sound is still waiting when everything is stopped, so it must not start in
        // the second that follows and the count stays at 2.
        Audio.PlayAudio("sfx_ShowPopup", delay: 0.5f);
        Audio.StopAllAudio();
        game.Run(1);
        Assert.Equal(2, PlayedSounds.Count);
    }

    [Theory]
    [InlineData(0.8f)]
    [InlineData(0)]
    public void A_fade_ends_in_silence(float seconds)
    {
        MyAudioSource music = Audio.PlayAudio("bgm_main", loop: true)!;
        Audio.FadeAudio("bgm_main", 0, seconds, isStop: true);
        // Halfway through 0.8 seconds an even fade from 1 has reached 0.5, below the bound of 0.6.
        // With 0 seconds no time passes here, so the volume must have dropped within the call.
        game.Run(seconds / 2);
        Assert.InRange(music.Target!.Volume, 0, 0.6f);
        game.Run(seconds / 2 + 0.1);
        Assert.False(music.IsPlaying);
        // Fading a sound that isn't playing is allowed and reports nothing.
        Audio.FadeAudio("bgm_nobody", 0, 1);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_fanfare_lowers_the_music_while_it_plays()
    {
        MyAudioSource music = Audio.PlayAudio("bgm_main", loop: true)!, fanfare = Audio.PlayAudio("sfx_LevelComplete_Music")!;
        game.Run(0.3);
        Assert.InRange(music.Target!.Volume, 0.1f, 0.4f);
        // The extra second leaves the music time to rise again after the fanfare has ended.
        game.Run(fanfare.Clip!.Seconds + 1);
        Assert.Equal(1, music.Target.Volume);
    }

    [Fact]
    public void The_music_rises_only_after_the_last_of_several_fanfares()
    {
        MyAudioSource music = Audio.PlayAudio("bgm_main", loop: true)!, fanfare = null!;
        for (int award = 0; award < 4; award++)
        {
            fanfare = Audio.PlayAudio("sfx_ClaimAward_Appear")!;
            game.Run(0.8);
        }
        // Checked at every step until the last fanfare ends: if the end of an earlier one raised
        // the music, the volume would leave the range here.
        while (fanfare.IsPlaying)
        {
            Assert.InRange(music.Target!.Volume, 0.1f, 0.4f);
            game.Run();
        }
        game.Run(1);
        Assert.Equal(1, music.Target!.Volume);
    }

    [Fact]
    public void Idle_audio_sources_are_released_a_few_at_a_time()
    {
        // Delayed sounds get a voice each, which makes seven idle voices once they have played.
        for (int i = 0; i < 7; i++) Audio.PlayAudio("sfx_ShowPopup", delay: 0.1f);
        Audio.PlayAudio("bgm_main", loop: true);
        game.Run(40);
        Audio.DoReleaseAudioCheck();
        // One check releases five of the seven. The other two go within the next 1.1 seconds
        // without another call, while the looping music keeps its voice because it is in use.
        Assert.Equal(2, Audio.GetAudio("sfx_ShowPopup").Count);
        game.Run(1.1);
        Assert.Empty(Audio.GetAudio("sfx_ShowPopup"));
        Assert.Single(Audio.GetAudio("bgm_main"));
    }

    [Fact]
    public void A_missing_or_misspelt_sound_is_reported()
    {
        Assert.Null(Audio.PlayAudio("click"));
        // The name has neither the prefix of music nor that of effects, so its kind is assumed and
        // reported before the missing sound is.
        Assert.Contains(game.Lines, line => line.StartsWith("The sound 'click' is treated as an effect"));
        Assert.Contains("There is no sound 'click'", game.Errors);
        Assert.Null(Audio.PlayAudio(""));
    }
}
