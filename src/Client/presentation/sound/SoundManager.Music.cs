namespace Client;

// Plays one music track at a time: that of the scene, of a window, or of a talk.
public sealed partial class SoundManager
{
    /// <summary>
    /// The name of the music track that was requested last. Empty if there is none. Tracks that were requested earlier and are still loading will not
    /// be played.
    /// </summary>
    string m_soundScene = "";

    /// <summary>
    /// The track that was playing before <see cref="PlayInsertSceneSound"/> was called. <see cref="PlayInsertSceneSoundBack"/> returns to it.
    /// </summary>
    string m_lastsoundScene = "";

    public string Track => m_soundScene;

    bool CanPlayMusic => SettingManager.Instance.getBgSoundOpen() && !m_isChatPlaying;

    /// <summary>The next music track, if it is still being generated. The current track plays until the next one is ready.</summary>
    (SoundClip Song, Action Begin)? pendingMusic;

    /// <summary>Plays a music track. If the same file is already playing, starts it again.</summary>
    public void playSceneSound(string soundFile, bool isLoop, bool iscross, Action? fincall)
    {
        if (!CanPlayMusic || IsSilence(soundFile))
        {
            fincall?.Invoke();
            return;
        }
        var isNew = m_soundScene != soundFile;
        m_soundScene = soundFile;
        cacheAndPlay(soundFile, PathManager.Instance.getSceneSound(soundFile), clip => OnMusicLoaded(clip.p_clip, () =>
        {
            // If the new file contains the music that is already playing, lets the music continue without interruption.
            var goesOn = isNew && isLoop && clip.p_clip is { } song && m_sceneSource?.IsPlayingSong(song) == true;
            if (m_soundScene == soundFile && !goesOn)
            {
                playByEventSource(m_sceneSource, clip, isLoop, iscross, SoundType.Scene, fincall);
                return;
            }
            onRealseAudioClip(clip);
            fincall?.Invoke();
        }));
    }

    /// <summary>Generates music that will be needed soon, since this takes seconds.</summary>
    [NotForScripts]
    public void PrepareMusic(params ReadOnlySpan<string?> soundFiles)
    {
        if (!HasSoundOutput || !SettingManager.Instance.getBgSoundOpen()) return;
        foreach (var file in soundFiles)
        {
            if (file is { Length: > 0 } && !IsSilence(file)) SoundBook.Get(PathManager.Instance.getSceneSound(file)).Prepare();
        }
    }

    static bool HasSoundOutput => World.Current.Service<SoundStage>().HasAudioDevice;

    void OnMusicLoaded(SoundClip? song, Action begin)
    {
        var overtaken = pendingMusic;
        pendingMusic = null;
        overtaken?.Begin();
        if (HasSoundOutput) song?.Prepare();
        if (song is { IsRendering: true } && m_sceneSource is { isPlaying: true }) pendingMusic = (song, begin);
        else begin();
    }

    void StartPendingMusic()
    {
        if (pendingMusic is not { Song.IsRendering: false } made) return;
        pendingMusic = null;
        made.Begin();
    }

    public void playSceneSound()
    {
        if (getCurSceneSound() is not { Length: > 0 } track || track == m_soundScene) return;
        if (getPreCurSceneSound() is not { } lead)
        {
            playSceneSound(track, true, false, null);
            return;
        }
        if (lead != m_soundScene) PlayWithIntro(lead, track, iscross: true);
    }

    /// <summary>
    /// Plays an introduction, followed by the main track. Skips the main track if different music has been requested in the meantime.
    /// </summary>
    public void PlayWithIntro(string lead, string track, bool iscross = false) => playSceneSound(lead, false, iscross, () =>
    {
        if (m_soundScene == lead || IsSilence(lead)) playSceneSound(track, true, false, null);
    });

    public void playSceneSoundWhenLevelBattle() => playSceneSound();

    /// <summary>Plays the music of a window instead of the scene's music. An empty name returns to the scene's music.</summary>
    public void PlayUISceneSound(string soundFile, bool iscross = false)
    {
        if (soundFile == m_soundScene) return;
        if (soundFile.Length == 0) playSceneSound();
        else playSceneSound(soundFile, true, iscross, null);
    }

    public void PlayInsertSceneSound(string soundFile)
    {
        if (soundFile.Length == 0 || soundFile == m_soundScene) return;
        m_lastsoundScene = m_soundScene;
        playSceneSound(soundFile, true, false, null);
    }

    public void PlayInsertSceneSoundBack()
    {
        if (m_lastsoundScene.Length == 0) return;
        playSceneSound(m_lastsoundScene, true, false, null);
        m_lastsoundScene = "";
    }

    public void stopSceneSound()
    {
        m_soundScene = "";
        m_sceneSource?.Stop();
    }

    public void pauseSceneSound() => m_sceneSource?.Pause();

    public void resumeSceneSound()
    {
        if (CanPlayMusic) m_sceneSource?.UnPause();
    }

    public void ReplaySceneSound()
    {
        if (!CanPlayMusic) return;
        m_sceneSource?.RePlay();
        playSceneSound();
    }

    /// <summary>Returns the music of the current map. Returns the town's music for a battle map on which no battle is running.</summary>
    static string? getCurSceneSound()
    {
        if (CurrentMap is not { } map) return null;
        var isOfTown = map.maptype == (int)SceneDefine.SceneMapType.BATTLE && !BattleManager.Instance.IsInbattleScene;
        return (isOfTown ? map_proto.Instance.FindById(SceneDefine.SCENE_ID_MAINCITY) ?? map : map).music;
    }

    static string? getPreCurSceneSound() => CurrentMap is { pre_music: not ("" or NoSound) and { } lead } ? lead : null;

    static map_protoItem? CurrentMap =>
        SceneManager.Instance.SceneId is not (0 or SceneDefine.SCENE_ID_LOGIN) and var id ? map_proto.Instance.FindById(id) : null;
}
