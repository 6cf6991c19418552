namespace Client;

/// <summary>Music, effects and voices. Voices and skills are silent yet; whoever waits for their end goes on at once.</summary>
public sealed partial class SoundManager : BaseManager<SoundManager>
{
    public enum SoundType
    {
        Scene = 1,
        Role = 2,
        UIEffect = 3,
    }

    const string Sources = "AudioLoad/Audio/";

    SoundSource? scene;
    string place = "";

    /// <summary>The volumes are those that the player chose.</summary>
    public bool IsVolumeSet { get; private set; }

    public void init() => scene = World.Current.Find(Sources + "SceneSoundSource")?.Get<SoundSource>();

    public void InitSoundVolumAfterData() => IsVolumeSet = true;

    public void onSoundBgSoundVolumChane() { }
    public void onSoundEffectSoundVolumChane() { }
    public void onSoundRoleSoundVolumChane() { }

    /// <summary>Plays a place's music, or goes on with it.</summary>
    public void PlaySceneSound(string name) => Play(place = name);

    public void playSceneSound(string soundFile, bool isLoop, bool iscross, Action? fincall)
    {
        Play(soundFile);
        fincall?.Invoke();
    }

    /// <summary>Goes back to the music of the place.</summary>
    public void playSceneSound()
    {
        if (place.Length > 0) Play(place);
    }

    public void playSceneSoundWhenLevelBattle() => playSceneSound();

    /// <summary>The music of a window, in place of the scene's own; none brings that back.</summary>
    public void PlayUISceneSound(string soundFile, bool iscross = false)
    {
        if (soundFile.Length > 0) Play(soundFile);
        else playSceneSound();
    }

    public void PlayInsertSceneSound(string soundFile) { }
    public void PlayInsertSceneSoundBack() { }
    public void stopSceneSound() => scene?.Stop();
    public void pauseSceneSound() => scene?.Pause();
    public void resumeSceneSound() => scene?.UnPause();
    public void ReplaySceneSound() => scene?.Play();

    public void playSound(string soundFile, bool isloop, Action? endcall) => endcall?.Invoke();
    public void playGuideSound(string soundFile) { }
    public void playPathUIEffectSound(string soundFile, string path, bool isloop) { }
    public void playUIEffectSelfControlSound(AudioSourceEvent source, string soundFile, bool isloop) { }

    /// <summary>A line of a model's voice; "0" is none.</summary>
    public void playRoleSoundByModelId(int modelid, string soundFile, Action? endcall) => endcall?.Invoke();

    public void playRoleSoundByModelIdUseAudioSocus(AudioSourceEvent source, int modelid, string soundFile, Action? endcall) => endcall?.Invoke();
    public void playRoleSound(string soundFile, Action? fincall) => fincall?.Invoke();
    public void playRoleSound(AudioSourceEvent source, string soundFile, Action? fincall) => fincall?.Invoke();
    public void playSkillSound(AudioSourceEvent source, string soundFile, bool isLoop) { }
    public void stopSkillSound(string soundFile) { }
    public void preloadSkillSound(string soundFile) { }
    public void preLoadSound(string soundFile, string LoaderPath) { }

    public void playObjectSound(AudioSourceEvent source, string LoaderPath, bool isloop, SoundType soundtype, bool fixpitch, Action? fincall) =>
        fincall?.Invoke();

    public void playChatVoice(string voiceUrl, Action? loadFin) { }
    public void onSceneClear() { }

    void Play(string name)
    {
        var clip = SoundBook.Get("Sound/Scene/" + name);
        if (!scene.Exists() || (scene.Clip == clip && scene.IsPlaying)) return;
        scene.Clip = clip;
        scene.Loop = true;
        scene.Play();
    }
}
