using static Client.CommonValueDefine;

namespace Client;

/// <summary>
/// Plays all music, effects and voices at the player's volume, on its own audio sources or on those of other objects. The end callback is also called
/// if a sound is missing or interrupted.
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
    const string Sources = "AudioLoad/Audio/";
    Node? m_uieffectSourceGo;
    AudioSourceEvent? m_sceneSource;
    readonly List<AudioSourceEvent> m_uieffectSources = [];
    AudioSourceEvent? m_chatSource;
    float m_sceneVolume;
    float m_effectVolume;
    float m_heroVolume;
    int m_SchedulerHandler;

    public SoundManager()
    {
        GameInterface.p_soundmgr = this;
        FindRecords();
    }

    /// <summary>Whether the player's own volumes have been applied.</summary>
    public bool IsVolumeSet { get; private set; }

    public void init()
    {
        m_uieffectSources.Clear();
        m_uieffectSourceGo = World.Current.Find(Sources + EFFECT_SOUND_SOURCE_NAME);
        if (Bind(m_uieffectSourceGo) is { } first) m_uieffectSources.Add(first);
        m_sceneSource = Bind(World.Current.Find(Sources + SCENE_SOUND_SOURCE_NAME));
        m_sceneSource?.SetPriority(0);
        m_chatSource = Bind(World.Current.Find(Sources + CHAT_SOUND_SOURCE_NAME));
        if (m_SchedulerHandler == 0) m_SchedulerHandler = Global.schedulerMgr.register((_, _) => onUpdate(), 0, true);
    }

    public void InitSoundVolumAfterData()
    {
        IsVolumeSet = true;
        onSoundEffectSoundVolumChane();
        onSoundRoleSoundVolumChane();
        onSoundBgSoundVolumChane();
    }

    /// <summary>Applies the music volume, also to the current track.</summary>
    public void onSoundBgSoundVolumChane()
    {
        m_sceneVolume = SettingManager.Instance.getSoundMusic() * GameUtils.getCommanValue(COMMON_SCENE_SOUND_VALUE_RATE) / (float)Units.PerMille;
        if (SettingManager.Instance.getBgSoundOpen()) m_sceneSource?.volume = m_sceneVolume;
    }

    public void onSoundEffectSoundVolumChane() => m_effectVolume = SettingManager.Instance.getSoundEffect() * GameUtils.getCommanValue(COMMON_UI_SOUND_VALUE_RATE) / (float)Units.PerMille;
    public void onSoundRoleSoundVolumChane() => m_heroVolume = SettingManager.Instance.getSoundVoice() * GameUtils.getCommanValue(COMMON_ROLE_SOUND_VALUE_RATE) / (float)Units.PerMille;

    /// <summary>Releases the sounds of the current scene. Music and voices keep playing.</summary>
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

    /// <summary>Returns the node's audio source, or adds one. Drops the callbacks of the previous session, since the sources outlive it.</summary>
    static AudioSourceEvent? Bind(Node? place)
    {
        if (place is null) return null;
        var known = place.GetAll<AudioSourceEvent>(includeInactive: true);
        foreach (var source in known) source.DropSession();
        foreach (var source in known.Skip(1)) source.Destroy();
        var first = known.FirstOrDefault() ?? place.Add<AudioSourceEvent>();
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
}
