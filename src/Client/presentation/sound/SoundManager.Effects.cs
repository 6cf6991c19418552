namespace Client;

public sealed partial class SoundManager
{
    /// <summary>
    /// Each sound of a movement is raised in pitch by a different amount, at most MaxPitchRise. This amount moves through its range in steps of the
    /// golden ratio, so two successive pitches are never similar.
    /// </summary>
    const double GoldenRatio = 0.618;
    const float MaxPitchRise = 0.12f;

    int m_figureSoundCount;

    public long LastUiSoundFrame { get; private set; }

    /// <param name="endcall">Called when the sound ends. Not called while sound effects are switched off, because some callbacks start the sound again.</param>
    public void playUIEffectSound(string soundFile, bool isloop = false, Action? endcall = null)
    {
        LastUiSoundFrame = World.Current.Clock.Frame;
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
        if (SettingManager.Instance.getEffectSoundOpen())
            playObjectSound(source, PathManager.Instance.getUIEffectSound(soundFile), isloop, SoundType.UIEffect, true, null);
    }

    public void playSkillSound(AudioSourceEvent source, string soundFile, bool isLoop)
    {
        var path = PathManager.Instance.getSkillSound(soundFile);
        if (SettingManager.Instance.getEffectSoundOpen()) playObjectSound(source, path, isLoop, SoundType.UIEffect, true, null);
    }

    /// <summary>Plays the sound of a figure's movement, with a slightly different pitch each time.</summary>
    public void playFigureSound(AudioSourceEvent source, string loaderPath, bool fixpitch)
    {
        if (!SettingManager.Instance.getEffectSoundOpen() || IsSilence(loaderPath)) return;
        Play(source, loaderPath, false, SoundType.UIEffect, fixpitch, null, 1 + MaxPitchRise * (float)(m_figureSoundCount++ * GoldenRatio % 1));
    }

    /// <summary>Does nothing, because the sound of a skill ends with its audio source. Scripts can replace this method.</summary>
    public void stopSkillSound(string soundFile) { }

    /// <summary>Plays a voice line of a model. The line "0" is silent.</summary>
    public void playRoleSoundByModelId(int modelid, string soundFile, Action? endcall) => playRoleSound(VoiceFileOf(modelid, soundFile), endcall);

    public void playRoleSoundByModelIdUseAudioSocus(AudioSourceEvent source, int modelid, string soundFile, Action? endcall) =>
        playRoleSound(source, VoiceFileOf(modelid, soundFile), endcall);

    public void PlayReadyVoice(AudioSourceEvent source, int modelid)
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
        if (SettingManager.Instance.getRoleSoundOpen())
            playObjectSound(source, PathManager.Instance.getRoleSound(soundFile), false, SoundType.Role, true, fincall);
        else fincall?.Invoke();
    }

    /// <summary>Plays a sound on a given audio source.</summary>
    /// <param name="fixpitch">Whether to play the sound at normal speed. Otherwise, its speed depends on the speed of the game.</param>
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

    AudioSourceEvent? featchUIEffectAudio()
    {
        if (!m_uieffectSourceGo.Exists()) return null;
        if (m_uieffectSources.Find(static source => source.isFree) is { } free) return free;
        var added = m_uieffectSourceGo.Add<AudioSourceEvent>();
        added.init(true);
        m_uieffectSources.Add(added);
        return added;
    }

    static string VoiceFileOf(int modelid, string soundFile) =>
        soundFile != NoSound && model_sound_config.Instance.FindById(modelid) is { } voice ? $"{voice.directory}/{soundFile}.mp3" : NoSound;
}
