namespace Client;

// Short sounds: of the interface, of skills and things, and what heroes say.
public sealed partial class SoundManager
{
    /// <summary>Steps of it never come near each other soon.</summary>
    const double GoldenShare = 0.618;
    const float HighestPitch = 0.12f;

    int m_figureSounds;

    /// <summary>The frame that last began a sound of the interface.</summary>
    public long LastPlayed { get; private set; }

    /// <param name="endcall">Not called while effects are switched off: some sounds begin themselves again at their end.</param>
    public void playUIEffectSound(string soundFile, bool isloop = false, Action? endcall = null)
    {
        LastPlayed = World.Current.Clock.Frame;
        if (SettingManager.Instance.getEffectSoundOpen()) playEffectSound(soundFile, PathManager.Instance.getUIEffectSound(soundFile), isloop, endcall);
    }

    public void playSound(string soundFile, bool isloop, Action? endcall)
    {
        if (SettingManager.Instance.getEffectSoundOpen()) playEffectSound(soundFile, PathManager.Instance.getSound(soundFile), isloop, endcall);
        else endcall?.Invoke();
    }

    public void playGuideSound(string soundFile) => playPathUIEffectSound(soundFile, PathManager.Instance.getGuideSound(soundFile), false);

    public void playPathUIEffectSound(string soundFile, string path, bool isloop)
    {
        if (SettingManager.Instance.getEffectSoundOpen()) playEffectSound(soundFile, path, isloop, null);
    }

    public void playUIEffectSelfControlSound(AudioSourceEvent source, string soundFile, bool isloop)
    {
        if (SettingManager.Instance.getEffectSoundOpen()) playObjectSound(source, PathManager.Instance.getUIEffectSound(soundFile), isloop, SoundType.UIEffect, true, null);
    }

    /// <summary>Ends with its source.</summary>
    public void playSkillSound(AudioSourceEvent source, string soundFile, bool isLoop)
    {
        var path = PathManager.Instance.getSkillSound(soundFile);
        if (SettingManager.Instance.getEffectSoundOpen()) playObjectSound(source, path, isLoop, SoundType.UIEffect, true, null);
    }

    /// <summary>What a body does sounds a little different each time.</summary>
    public void playFigureSound(AudioSourceEvent source, string loaderPath, bool fixpitch)
    {
        if (!SettingManager.Instance.getEffectSoundOpen() || IsSilence(loaderPath)) return;
        Play(source, loaderPath, false, SoundType.UIEffect, fixpitch, null, 1 + HighestPitch * (float)(m_figureSounds++ * GoldenShare % 1));
    }

    /// <summary>For scripts. A sound of a skill ends with its source.</summary>
    public void stopSkillSound(string soundFile) { }

    /// <summary>A line of a model's voice; "0" is none.</summary>
    public void playRoleSoundByModelId(int modelid, string soundFile, Action? endcall) => playRoleSound(LineOf(modelid, soundFile), endcall);

    public void playRoleSoundByModelIdUseAudioSocus(AudioSourceEvent source, int modelid, string soundFile, Action? endcall) =>
        playRoleSound(source, LineOf(modelid, soundFile), endcall);

    /// <summary>What heroes say as they join a team.</summary>
    public void SayReady(AudioSourceEvent source, int modelid)
    {
        if (model_sound_config.Instance.FindById(modelid)?.go_battle is { Count: > 0 } lines)
            playRoleSoundByModelIdUseAudioSocus(source, modelid, lines[GameUtils.getRandom(lines.Count - 1)], null);
    }

    public void playRoleSound(string soundFile, Action? fincall)
    {
        var path = PathManager.Instance.getRoleSound(soundFile);
        if (!SettingManager.Instance.getRoleSoundOpen() || IsSilence(path)) fincall?.Invoke();
        else cacheAndPlay(path, path, clip => playByEventSource(featchUIEffectAudio(), clip, false, false, SoundType.Role, fincall));
    }

    public void playRoleSound(AudioSourceEvent source, string soundFile, Action? fincall)
    {
        if (SettingManager.Instance.getRoleSoundOpen()) playObjectSound(source, PathManager.Instance.getRoleSound(soundFile), false, SoundType.Role, true, fincall);
        else fincall?.Invoke();
    }

    /// <summary>Plays any sound on the caller's source.</summary>
    /// <param name="fixpitch">At its own speed; else as fast as the game runs.</param>
    public void playObjectSound(AudioSourceEvent source, string LoaderPath, bool isloop, SoundType soundtype, bool fixpitch, Action? fincall) =>
        Play(source, LoaderPath, isloop, soundtype, fixpitch, fincall, 1);

    void Play(AudioSourceEvent source, string LoaderPath, bool isloop, SoundType soundtype, bool fixpitch, Action? fincall, float pitch)
    {
        if (IsSilence(LoaderPath))
        {
            fincall?.Invoke();
            return;
        }
        cacheAndPlay(LoaderPath, LoaderPath, clip =>
        {
            if (source.Exists())
            {
                source.PlayAudioWithPitch(clip, VolumeOf(soundtype), isloop, fixpitch, fincall, false);
                source.pitch *= pitch;
                return;
            }
            onRealseAudioClip(clip);
            fincall?.Invoke();
        });
    }

    void playEffectSound(string soundFile, string LoaderPath, bool isLoop, Action? endcall)
    {
        if (IsSilence(LoaderPath)) endcall?.Invoke();
        else cacheAndPlay(soundFile, LoaderPath, clip => playByEventSource(featchUIEffectAudio(), clip, isLoop, false, SoundType.UIEffect, endcall));
    }

    void playByEventSource(AudioSourceEvent? source, CacheAudioClip clip, bool isloop, bool iscross, SoundType soundtype, Action? fincall)
    {
        if (source.Exists())
        {
            source.PlayAudio(clip, VolumeOf(soundtype), isloop, fincall, iscross);
            return;
        }
        onRealseAudioClip(clip);
        fincall?.Invoke();
    }

    /// <summary>A source that is free, or one more.</summary>
    AudioSourceEvent? featchUIEffectAudio()
    {
        if (!m_uieffectSourceGo.Exists()) return null;
        if (m_uieffectSources.Find(static source => source.isFree) is { } free) return free;
        var added = m_uieffectSourceGo.Add<AudioSourceEvent>();
        added.init(true);
        m_uieffectSources.Add(added);
        return added;
    }

    static string LineOf(int modelid, string soundFile) =>
        soundFile != Silence && model_sound_config.Instance.FindById(modelid) is { } voice ? $"{voice.directory}/{soundFile}.mp3" : Silence;
}
