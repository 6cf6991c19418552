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
    readonly List<string> told = [];

    static SoundManager sounds => SoundManager.Instance;
    string? Track => music.Node.Components.OfType<SoundSource>().FirstOrDefault(source => source.IsPlaying)?.Clip?.Name;

    public SoundManagerTests()
    {
        LoadGameTables();
        var audio = new Node("Audio", new Node("AudioLoad"));
        foreach (var name in new[] { "SceneSoundSource", "EffectSoundSource", "ChatSoundSource" }) new Node(name, audio).Add<SoundSource>();
        sounds.init();
        sounds.InitSoundVolumAfterData();
        music = audio.Find("SceneSoundSource")!.Get<AudioSourceEvent>()!;
        effects = audio.Find("EffectSoundSource")!;
        chat = audio.Find("ChatSoundSource")!.Get<AudioSourceEvent>()!;
    }

    Action Tell(string what) => () => told.Add(what);

    [Fact]
    public void Latest_requested_track_plays_whatever_loads_last()
    {
        Assets.HoldBack = true;
        sounds.playSceneSound(Town, true, false, Tell("town"));
        sounds.playSceneSound(Boss, true, false, null);
        Assets.Deliver(1);
        Assert.Null(Track);
        Assert.Equal(["town"], told);
        Assets.Deliver();
        Assert.Equal("BGM_Boss", Track);

        sounds.playSceneSound(Town, true, false, null);
        sounds.stopSceneSound();
        Assets.Deliver();
        Assert.Null(Track);
    }

    [Theory]
    [InlineData(false, "BGM_Boss")]
    [InlineData(true, "BGM_Town")]
    public void Track_after_an_intro_does_not_replace_later_music(bool isOvertaken, string then)
    {
        sounds.PlayWithLead("win01.mp3", Boss);
        World.Run(5);
        Assert.Equal("win01", Track);
        if (isOvertaken) sounds.playSceneSound(Town, true, false, null);
        World.Run(60 * 30);
        Assert.Equal(then, Track);
    }

    [Fact]
    public void Music_returns_after_windows_and_dialogues()
    {
        SceneManager.Instance.showScene(SceneDefine.SCENE_ID_MAINCITY, _ => { }, null, true, true);
        World.Run(30);
        sounds.playSceneSound();
        Assert.Equal("BGM_Town", Track);
        World.Run(30);
        sounds.PlayUISceneSound("");
        Assert.True(music.Node.Get<SoundSource>()!.Time > 0.9);
        sounds.PlayUISceneSound(Road);
        sounds.PlayInsertSceneSound("BGM_Talk_Sad.mp3");
        Assert.Equal("BGM_Talk_Sad", Track);
        sounds.PlayInsertSceneSoundBack();
        Assert.Equal("BGM_Road_1", Track);
        sounds.PlayUISceneSound("");
        Assert.Equal("BGM_Town", Track);
    }

    [Fact]
    public void Track_continues_if_the_next_scene_uses_the_same_one()
    {
        sounds.PlayUISceneSound("BGM_StageMenu_01.mp3");
        World.Run(30);
        sounds.PlayUISceneSound(Road, true);
        Assert.Equal(Road, sounds.Track);
        Assert.True(music.Node.Get<SoundSource>()!.Time > 0.9);
        sounds.PlayUISceneSound(Boss);
        Assert.Equal("BGM_Boss", Track);
    }

    [Fact]
    public void Sound_callbacks_are_always_called()
    {
        var own = new Node("own").Add<AudioSourceEvent>();
        sounds.playRoleSound(own, "50101/hurt.mp3", Tell("replaced"));
        sounds.playRoleSound(own, "50101/no_such_line.mp3", Tell("gone"));
        Assert.Equal(["replaced"], told);
        own.Node.Destroy();
        World.Step();
        sounds.playRoleSound(own, "50101/hurt.mp3", Tell("too late"));
        sounds.playRoleSoundByModelId(50101, "0", Tell("none"));
        sounds.playRoleSoundByModelId(7, "hurt", Tell("no row"));
        Assert.Equal(["replaced", "gone", "too late", "none", "no row"], told);

        told.Clear();
        sounds.playSound("win.mp3", false, Tell("end"));
        World.Run((int)(SoundBook.Get("Sound/win.mp3").Length * Clock.FramesPerSecond) - 2);
        Assert.Empty(told);
        World.Run(4);
        Assert.Equal(["end"], told);
    }

    [Fact]
    public void Muted_sounds_still_call_back()
    {
        SettingManager.Instance.setSoundVoice(0);
        Preferences.SetInt("effectsoundkey", 2);
        SettingManager.Instance.setSoundEffect(0);
        Preferences.SetInt("bgsoundkey", 2);
        SettingManager.Instance.setSoundMusic(0);
        sounds.playSceneSound(Town, true, false, Tell("music"));
        sounds.playSound("win.mp3", false, Tell("sound"));
        sounds.playRoleSound("50101/hurt.mp3", Tell("voice"));
        // While sounds are off, the callbacks of interface sounds are not called. Some callbacks play the same sound again, and would therefore call
        // themselves forever.
        sounds.playUIEffectSound("doorbell_1.mp3", false, Tell("bell"));
        Assert.Equal(["music", "sound", "voice"], told);
        Assert.Null(Track);
    }

    [Fact]
    public void Volumes_follow_the_players_settings()
    {
        sounds.playSceneSound(Town, true, false, null);
        sounds.playUIEffectSound("win.mp3");
        SettingManager.Instance.setSoundMusic(1);
        SettingManager.Instance.setSoundEffect(1);
        Assert.Equal(0.8f, music.volume);
        Assert.Equal(0.5f, effects.Get<SoundSource>()!.Volume);
    }

    [Fact]
    public void Sound_sources_are_reused_and_removed_with_the_scene()
    {
        for (var i = 0; i < 3; i++) sounds.playUIEffectSound("win.mp3");
        Assert.Equal(3, effects.Components.OfType<SoundSource>().Count());
        World.Run(300);
        sounds.playUIEffectSound("lose.mp3");
        Assert.Equal(3, effects.Components.OfType<SoundSource>().Count());
        sounds.onSceneClear();
        World.Step();
        Assert.Single(effects.Components.OfType<SoundSource>());
    }

    [Fact]
    public void Tracks_fade_into_each_other()
    {
        sounds.playSceneSound(Town, true, false, null);
        sounds.playSceneSound("win01.mp3", false, true, Tell("nearly over"));
        var length = SoundBook.Get("win01.mp3").Length;
        World.Run((int)(length * 0.05f * Clock.FramesPerSecond));
        var both = music.Node.Components.OfType<SoundSource>().ToArray();
        Assert.Equal(2, both.Count(source => source.IsPlaying));
        Assert.All(both, source => Assert.InRange(source.Volume, 0.1f, 0.3f));
        World.Run((int)(length * 0.1f * Clock.FramesPerSecond));
        Assert.Single(music.Node.Components.OfType<SoundSource>());
        World.Run((int)(length * 0.77f * Clock.FramesPerSecond));
        Assert.Equal(["nearly over"], told);
        Assert.Equal("win01", Track);
    }

    [Theory]
    [InlineData("http://voices/1/..")]
    [InlineData("http://voices/1/")]
    [InlineData("http://voices/a\\b")]
    public void Voice_message_files_cannot_leave_their_folder(string url) => Assert.Null(SoundManager.getChatVoiceFilePath(url));

    [Fact]
    public void Music_is_muted_during_voice_messages_and_the_oldest_file_is_deleted()
    {
        byte[] voice = [.. "RIFF"u8, 0, 0, 0, 0, .. "WAVEfmt "u8, 16, 0, 0, 0, 1, 0, 1, 0, 0x44, 0xAC, 0, 0, 0, 0, 0, 0, 2, 0, 16, 0, .. "data"u8, 0, 64, 0, 0, .. new byte[16384]];
        WebCall.Transport = new Voices(voice);
        Entry.Node.Add<WebLoader>();
        sounds.playSceneSound(Town, true, false, null);
        for (var i = 0; i < 11; i++)
        {
            sounds.playChatVoice($"http://voices/{i}.wav", Tell($"{i}"));
            for (var frame = 0; frame < 100 && told.Count <= i; frame++, WaitForWebCalls()) World.Step();
        }
        Assert.Equal(11, told.Count);
        Assert.True(chat.isPlaying);
        Assert.Null(Track);
        Assert.Equal(10, Directory.GetFiles(FileUtils.getSaveFilePath() + "voicetemp").Length);
        Assert.False(File.Exists(SoundManager.getChatVoiceFilePath("http://voices/0.wav")));
    }

    sealed class Voices(byte[] voice) : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel) =>
            Task.FromResult(new HttpResponseMessage(HttpStatusCode.OK) { Content = new ByteArrayContent(voice) });
    }
}
