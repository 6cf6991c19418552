using static Shared.CommonValueDefine;

namespace Client;

/// <summary>
/// Plays all music, effects and voices at the player's volume. Callbacks for the end of a sound also run if the sound is missing or interrupted.
/// </summary>
public sealed partial class SoundManager : BaseManager<SoundManager>, IBaseSoundManager
{
    public enum SoundType
    {
        Scene = 1,
        Role = 2,
        UIEffect = 3,
    }

    public const string SCENE_SOUND_SOURCE_NAME = "SceneSoundSource";
    public const string EFFECT_SOUND_SOURCE_NAME = "EffectSoundSource";
    public const string CHAT_SOUND_SOURCE_NAME = "ChatSoundSource";
    const string SourcesPath = "AudioLoad/Audio/";
    /// <summary>The name that tables use for "no sound".</summary>
    const string NoSound = "0";

    readonly List<AudioSourceEvent> m_uieffectSources = [];
    /// <summary>Unused clips that are kept for reuse, by path.</summary>
    readonly Dictionary<string, CacheAudioClip> m_audioClipDict = [];
    readonly Dictionary<string, int> m_audioAndroidDict = [];
    readonly Dictionary<string, int> m_skillAudioAndroidDict = [];
    /// <summary>Sounds of the interface that are played so often that they always stay in memory.</summary>
    readonly string[] cacheUIEffectSound = ["click", "back"];
    Node? m_uieffectSourceGo;
    AudioSourceEvent? m_sceneSource;
    AudioSourceEvent? m_chatSource;
    float m_sceneVolume;
    float m_effectVolume;
    float m_heroVolume;
    int m_SchedulerHandler;

    public SoundManager()
    {
        GameInterface.p_soundmgr = this;
        FindVoiceMessages();
    }

    /// <summary>Whether the volumes from the player's settings have been applied.</summary>
    public bool IsVolumeSet { get; private set; }

    public void init()
    {
        m_uieffectSources.Clear();
        m_uieffectSourceGo = World.Current.Find(SourcesPath + EFFECT_SOUND_SOURCE_NAME);
        if (GetOrAddSource(m_uieffectSourceGo) is { } first) m_uieffectSources.Add(first);
        m_sceneSource = GetOrAddSource(World.Current.Find(SourcesPath + SCENE_SOUND_SOURCE_NAME));
        m_sceneSource?.SetPriority(0);
        m_chatSource = GetOrAddSource(World.Current.Find(SourcesPath + CHAT_SOUND_SOURCE_NAME));
        if (m_SchedulerHandler == 0) m_SchedulerHandler = Global.schedulerMgr.register((_, _) => onUpdate(), 0, true);
    }

    public void InitSoundVolumAfterData()
    {
        IsVolumeSet = true;
        onSoundEffectSoundVolumChane();
        onSoundRoleSoundVolumChane();
        onSoundBgSoundVolumChane();
    }

    public void onSoundBgSoundVolumChane()
    {
        m_sceneVolume = SettingManager.Instance.getSoundMusic() * GameUtils.getCommanValue(COMMON_SCENE_SOUND_VALUE_RATE) / (float)Units.PerMille;
        if (SettingManager.Instance.getBgSoundOpen()) m_sceneSource?.volume = m_sceneVolume;
    }

    public void onSoundEffectSoundVolumChane() => m_effectVolume = SettingManager.Instance.getSoundEffect() * GameUtils.getCommanValue(COMMON_UI_SOUND_VALUE_RATE) / (float)Units.PerMille;
    public void onSoundRoleSoundVolumChane() => m_heroVolume = SettingManager.Instance.getSoundVoice() * GameUtils.getCommanValue(COMMON_ROLE_SOUND_VALUE_RATE) / (float)Units.PerMille;

    /// <summary>Removes the additional audio sources for effects, and releases unused clips. Music and voice messages keep playing.</summary>
    public void onSceneClear()
    {
        for (var i = m_uieffectSources.Count - 1; i > 0; i--)
        {
            if (m_uieffectSources[i].Exists()) m_uieffectSources[i].Destroy();
            m_uieffectSources.RemoveAt(i);
        }
        foreach (var clip in m_audioClipDict.Values) Release(clip);
        m_audioClipDict.Clear();
        unloadSkillSoundCache();
    }

    float VolumeOf(SoundType type) => type switch
    {
        SoundType.Role => m_heroVolume,
        SoundType.Scene => m_sceneVolume,
        _ => m_effectVolume,
    };

    /// <summary>
    /// Returns the node's audio source, or adds one. Clears callbacks of the previous session, since audio sources outlive a session.
    /// </summary>
    static AudioSourceEvent? GetOrAddSource(Node? node)
    {
        if (node is null) return null;
        var known = node.GetAll<AudioSourceEvent>(includeInactive: true);
        foreach (var source in known) source.DropSession();
        foreach (var source in known.Skip(1)) source.Destroy();
        var first = known.FirstOrDefault() ?? node.Add<AudioSourceEvent>();
        first.init(false);
        return first;
    }

    void onUpdate()
    {
        StartPendingMusic();
        if (!m_isChatPlaying || m_chatSource is { isPlaying: true }) return;
        m_isChatPlaying = false;
        ReplaySceneSound();
    }

    [ForScripts] public void preloadSkillSound(string soundFile) => preLoadSound(soundFile, PathManager.Instance.getSkillSound(soundFile));

    public void preLoadSound(string soundFile, string LoaderPath)
    {
        if (IsSilence(LoaderPath)) return;
        cacheSoundAsset(soundFile, LoaderPath, clip =>
        {
            if (!m_audioClipDict.TryAdd(LoaderPath, clip)) Release(clip);
        });
    }

    /// <summary>Called when an audio source no longer needs a clip. Clips that are played often stay in memory. All others are released.</summary>
    public void onRealseAudioClip(CacheAudioClip audioclip)
    {
        if (!getIsUnNeedReleaseClip(audioclip) || !m_audioClipDict.TryAdd(audioclip.p_loadpath, audioclip)) Release(audioclip);
    }

    bool getIsUnNeedReleaseClip(CacheAudioClip clip) => clip is { p_clip: { } sound, p_isformlocal: true } && cacheUIEffectSound.Contains(sound.Name);

    void cacheAndPlay(string soundFile, string loaderPath, Action<CacheAudioClip> playAction)
    {
        if (m_audioClipDict.Remove(loaderPath, out var known)) playAction(known);
        else cacheSoundAsset(soundFile, loaderPath, playAction);
    }

    /// <summary>Loads a sound. The callback always runs: a default sound replaces missing and invalid ones.</summary>
    static void cacheSoundAsset(string soundFile, string loaderPath, Action<CacheAudioClip> finCall)
    {
        var assets = GameInterface.sceneAssetMgr;
        if (assets is null || !assets.hasResource(loaderPath))
        {
            finCall(MakeFallback(soundFile, loaderPath));
            return;
        }
        assets.getResourceInterface(loaderPath, asset =>
        {
            if (asset is SoundClip clip)
            {
                finCall(new CacheAudioClip(clip, soundFile, loaderPath, true));
                return;
            }
            assets.release(asset);
            finCall(MakeFallback(soundFile, loaderPath));
        });
    }

    static CacheAudioClip MakeFallback(string soundFile, string loaderPath)
    {
        Log.ErrorOnce($"There is no sound {loaderPath}; another one is used instead");
        return new CacheAudioClip(SoundBook.Get(loaderPath), soundFile, loaderPath, false);
    }

    static void Release(CacheAudioClip clip)
    {
        if (clip.p_isformlocal) GameInterface.sceneAssetMgr?.release(clip.p_clip);
    }

    static bool IsSilence(string path) => Path.GetFileNameWithoutExtension(path) is "" or NoSound;

    void unloadSkillSoundCache()
    {
        foreach (var sound in m_skillAudioAndroidDict.Values) AudioCenter.unloadSound(sound);
        m_skillAudioAndroidDict.Clear();
    }
}
