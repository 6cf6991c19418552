/*
 * Tests the sound manager for music, effects, character voices and voice messages. The constructor
 * builds the audio nodes and initializes the manager, and the tests then advance the world frame
 * by frame and look at which sources play. RecordEnd makes callbacks that add a name to
 * endedSounds, so the list shows both whether and in which order they were called. Assets can be
 * held back to imitate slow loading, and web requests are answered in memory.
 */
using System.Net;
using Engine;

namespace Client.Tests.Sound;

/// <summary>Plays music, sounds and voices from the game's own tables, without a window.</summary>
public class SoundManagerTests : GameFixture
{
    const string Town = "BGM_Town.mp3", Boss = "BGM_Boss.mp3", Road = "BGM_Road_1.mp3";

    readonly AudioSourceEvent music;
    readonly Node effects;
    readonly AudioSourceEvent chat;
    readonly List<string> endedSounds = [];

    static SoundManager soundManager => SoundManager.Instance;
    /// <summary>
    /// Looks through all sources of the music node, because a fade uses two of them at once. It
    /// gives the clip's name without the extension, or null in silence.
    /// </summary>
    string? Track => music.Node.Components.OfType<SoundSource>().FirstOrDefault(source => source.IsPlaying)?.Clip?.Name;

    public SoundManagerTests()
    {
        LoadGameTables();
        var audio = new Node("Audio", new Node("AudioLoad"));
        // The audio nodes must exist before init. The AudioSourceEvent components read below are
        // not added here, so they must be on the nodes once the manager is set up.
        foreach (var name in new[] { "SceneSoundSource", "EffectSoundSource", "ChatSoundSource" }) new Node(name, audio).Add<SoundSource>();
        soundManager.init();
        soundManager.InitSoundVolumAfterData();
        music = audio.Find("SceneSoundSource")!.Get<AudioSourceEvent>()!;
        effects = audio.Find("EffectSoundSource")!;
        chat = audio.Find("ChatSoundSource")!.Get<AudioSourceEvent>()!;
    }

    Action RecordEnd(string what) => () => endedSounds.Add(what);

    [Fact]
    public void Latest_requested_track_plays_whatever_loads_last()
    {
        // From here on, files arrive only through Deliver, so the test decides when each request
        // finishes loading.
        Assets.IsHoldingBack = true;
        soundManager.playSceneSound(Town, true, false, RecordEnd("town"));
        soundManager.playSceneSound(Boss, true, false, null);
        // Delivers one file only. The overtaken Town track must stay silent, yet its callback must
        // have been called so that its caller is not left waiting.
        Assets.Deliver(1);
        Assert.Null(Track);
        Assert.Equal(["town"], endedSounds);
        Assets.Deliver();
        Assert.Equal("BGM_Boss", Track);

        soundManager.playSceneSound(Town, true, false, null);
        // Stops the music while Town is still loading. Its late arrival must not start it.
        soundManager.stopSceneSound();
        Assets.Deliver();
        Assert.Null(Track);
    }

    [Theory]
    [InlineData(false, "BGM_Boss")]
    [InlineData(true, "BGM_Town")]
    public void Track_after_an_intro_does_not_replace_later_music(bool isOvertaken, string then)
    {
        soundManager.PlayWithIntro("win01.mp3", Boss);
        World.Run(5);
        Assert.Equal("win01", Track);
        if (isOvertaken) soundManager.playSceneSound(Town, true, false, null);
        // Long enough for the intro to end, which is when the following track would start. If Town
        // was requested meanwhile, it must still be playing.
        World.Run(60 * 30);
        Assert.Equal(then, Track);
    }

    [Fact]
    public void Music_returns_after_windows_and_dialogues()
    {
        SceneManager.Instance.showScene(SceneDefine.SCENE_ID_MAINCITY, _ => { }, null, true, true);
        World.Run(30);
        soundManager.playSceneSound();
        Assert.Equal("BGM_Town", Track);
        World.Run(30);
        soundManager.PlayUISceneSound("");
        // The track has been running for at least 30 frames. A restart would have put the position
        // back to 0.
        Assert.True(music.Node.Get<SoundSource>()!.Time > 0.9);
        soundManager.PlayUISceneSound(Road);
        // The music has three layers: scene, window and inserted dialogue. Each return uncovers
        // the layer below, so Road follows the dialogue and Town follows Road.
        soundManager.PlayInsertSceneSound("BGM_Talk_Sad.mp3");
        Assert.Equal("BGM_Talk_Sad", Track);
        soundManager.PlayInsertSceneSoundBack();
        Assert.Equal("BGM_Road_1", Track);
        soundManager.PlayUISceneSound("");
        Assert.Equal("BGM_Town", Track);
    }

    [Fact]
    public void Track_continues_if_the_next_scene_uses_the_same_one()
    {
        soundManager.PlayUISceneSound("BGM_StageMenu_01.mp3");
        World.Run(30);
        soundManager.PlayUISceneSound(Road, true);
        // This is the manager's own Track, which holds the requested file name with its extension,
        // not the property above that looks at the sources. The new name is taken over while the
        // position runs on. Without the flag, Boss below really replaces the music.
        Assert.Equal(Road, soundManager.Track);
        Assert.True(music.Node.Get<SoundSource>()!.Time > 0.9);
        soundManager.PlayUISceneSound(Boss);
        Assert.Equal("BGM_Boss", Track);
    }

    [Fact]
    public void Sound_callbacks_are_always_called()
    {
        var own = new Node("own").Add<AudioSourceEvent>();
        soundManager.playRoleSound(own, "50101/hurt.mp3", RecordEnd("replaced"));
        // Starting a second sound on the same source ends the first, whose callback comes at once.
        // The file requested here does not exist, but its callback must come as well.
        soundManager.playRoleSound(own, "50101/no_such_line.mp3", RecordEnd("gone"));
        Assert.Equal(["replaced"], endedSounds);
        // The next call uses a source whose node is already destroyed. The two after it name a
        // sound and a model that cannot be found. All three must still call back.
        own.Node.Destroy();
        World.Step();
        soundManager.playRoleSound(own, "50101/hurt.mp3", RecordEnd("too late"));
        soundManager.playRoleSoundByModelId(50101, "0", RecordEnd("none"));
        soundManager.playRoleSoundByModelId(7, "hurt", RecordEnd("no row"));
        Assert.Equal(["replaced", "gone", "too late", "none", "no row"], endedSounds);

        endedSounds.Clear();
        soundManager.playSound("win.mp3", false, RecordEnd("end"));
        // Stops 2 frames before the computed end, and the next run goes 2 frames past it. The
        // callback must fall inside this window, neither at the start nor much later.
        World.Run((int)(SoundBook.Get("Sound/win.mp3").Length * Clock.FramesPerSecond) - 2);
        Assert.Empty(endedSounds);
        World.Run(4);
        Assert.Equal(["end"], endedSounds);
    }

    [Fact]
    public void Muted_sounds_still_call_back()
    {
        SettingManager.Instance.setSoundVoice(0);
        Preferences.SetInt("effectsoundkey", 2);
        SettingManager.Instance.setSoundEffect(0);
        Preferences.SetInt("bgsoundkey", 2);
        SettingManager.Instance.setSoundMusic(0);
        soundManager.playSceneSound(Town, true, false, RecordEnd("music"));
        soundManager.playSound("win.mp3", false, RecordEnd("sound"));
        soundManager.playRoleSound("50101/hurt.mp3", RecordEnd("voice"));
        // While sounds are off, the callbacks of interface sounds are not called. Some callbacks play the same sound again, and would therefore call
        // themselves forever.
        soundManager.playUIEffectSound("doorbell_1.mp3", false, RecordEnd("bell"));
        // No frame has passed since the calls, so the muted sounds call back immediately instead
        // of after their length.
        Assert.Equal(["music", "sound", "voice"], endedSounds);
        Assert.Null(Track);
    }

    [Fact]
    public void Volumes_follow_the_players_settings()
    {
        soundManager.playSceneSound(Town, true, false, null);
        soundManager.playUIEffectSound("win.mp3");
        // The settings change while both sounds play and must reach them. A setting of 1 does not
        // mean full volume: music gets 0.8 and effects 0.5.
        SettingManager.Instance.setSoundMusic(1);
        SettingManager.Instance.setSoundEffect(1);
        Assert.Equal(0.8f, music.volume);
        Assert.Equal(0.5f, effects.Get<SoundSource>()!.Volume);
    }

    [Fact]
    public void Sound_sources_are_reused_and_removed_with_the_scene()
    {
        // All three start in the same frame, so none can share a source. After 300 frames they
        // have ended, and the next sound must take one of them over instead of adding a fourth.
        for (var i = 0; i < 3; i++) soundManager.playUIEffectSound("win.mp3");
        Assert.Equal(3, effects.Components.OfType<SoundSource>().Count());
        World.Run(300);
        soundManager.playUIEffectSound("lose.mp3");
        Assert.Equal(3, effects.Components.OfType<SoundSource>().Count());
        soundManager.onSceneClear();
        // The surplus sources are counted after a step; one source must remain for later sounds.
        World.Step();
        Assert.Single(effects.Components.OfType<SoundSource>());
    }

    [Fact]
    public void Tracks_fade_into_each_other()
    {
        soundManager.playSceneSound(Town, true, false, null);
        soundManager.playSceneSound("win01.mp3", false, true, RecordEnd("nearly over"));
        var length = SoundBook.Get("win01.mp3").Length;
        // The checks lie at 5%, 15% and 92% of the new track's length. At 5% both tracks play
        // quietly, at 15% the old source is gone, and at 92% the callback has already come
        // although the track still plays.
        World.Run((int)(length * 0.05f * Clock.FramesPerSecond));
        var both = music.Node.Components.OfType<SoundSource>().ToArray();
        Assert.Equal(2, both.Count(source => source.IsPlaying));
        Assert.All(both, source => Assert.InRange(source.Volume, 0.1f, 0.3f));
        World.Run((int)(length * 0.1f * Clock.FramesPerSecond));
        Assert.Single(music.Node.Components.OfType<SoundSource>());
        World.Run((int)(length * 0.77f * Clock.FramesPerSecond));
        Assert.Equal(["nearly over"], endedSounds);
        Assert.Equal("win01", Track);
    }

    /// <summary>
    /// The file name comes from the last part of the address. When that is "..", empty or contains
    /// a backslash, the result is null and not a path.
    /// </summary>
    [Theory]
    [InlineData("http://voices/1/..")]
    [InlineData("http://voices/1/")]
    [InlineData("http://voices/a\\b")]
    public void Voice_message_files_cannot_leave_their_folder(string url) => Assert.Null(SoundManager.getChatVoiceFilePath(url));

    [Fact]
    public void Music_is_muted_during_voice_messages_and_the_oldest_file_is_deleted()
    {
        // One small sound serves as the answer to all eleven requests, so the messages differ only
        // in their address.
        byte[] voice = [.. "RIFF"u8, 0, 0, 0, 0, .. "WAVEfmt "u8, 16, 0, 0, 0, 1, 0, 1, 0, 0x44, 0xAC, 0, 0, 0, 0, 0, 0, 2, 0, 16, 0, .. "data"u8, 0, 64, 0, 0, .. new byte[16384]];
        WebCall.Transport = new Voices(voice);
        Entry.Node.Add<WebLoader>();
        soundManager.playSceneSound(Town, true, false, null);
        for (var i = 0; i < 11; i++)
        {
            soundManager.playChatVoice($"http://voices/{i}.wav", RecordEnd($"{i}"));
            // Gives each message up to 100 frames and stops as soon as its callback has been
            // recorded. The web calls are awaited after each step, since they do not finish with
            // the world's frames.
            for (var frame = 0; frame < 100 && endedSounds.Count <= i; frame++, WaitForWebCalls()) World.Step();
        }
        Assert.Equal(11, endedSounds.Count);
        // All eleven callbacks have come although the last message still plays, so a callback does
        // not wait for its sound to end. The music stays silent meanwhile.
        Assert.True(chat.isPlaying);
        Assert.Null(Track);
        // Ten files are kept. The eleventh message therefore removes the first one, number 0.
        Assert.Equal(10, Directory.GetFiles(FileUtils.getSaveFilePath() + "voicetemp").Length);
        Assert.False(File.Exists(SoundManager.getChatVoiceFilePath("http://voices/0.wav")));
    }

    /// <summary>
    /// Answers every request with the same bytes and never uses the network.
    /// </summary>
    sealed class Voices(byte[] voice) : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel) =>
            Task.FromResult(new HttpResponseMessage(HttpStatusCode.OK) { Content = new ByteArrayContent(voice) });
    }
}
