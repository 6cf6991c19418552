namespace Client;

// How clips come and go. A source holds its clip until it gets the next one.
public sealed partial class SoundManager
{
    /// <summary>What tables write for no sound.</summary>
    const string Silence = "0";

    /// <summary>Clips that wait for their next use, by path.</summary>
    readonly Dictionary<string, CacheAudioClip> m_audioClipDict = [];
    readonly Dictionary<string, int> m_audioAndroidDict = [];
    readonly Dictionary<string, int> m_skillAudioAndroidDict = [];

    /// <summary>Heard so often that they stay.</summary>
    readonly string[] cacheUIEffectSound = ["click", "back"];

    [ForScripts] public void preloadSkillSound(string soundFile) => preLoadSound(soundFile, PathManager.Instance.getSkillSound(soundFile));

    public void preLoadSound(string soundFile, string LoaderPath)
    {
        if (IsSilence(LoaderPath)) return;
        cacheSoundAsset(soundFile, LoaderPath, clip =>
        {
            if (!m_audioClipDict.TryAdd(LoaderPath, clip)) Release(clip);
        });
    }

    /// <summary>Takes a clip back from a source.</summary>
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

    /// <summary>Answers in any case. For what is missing, or is no sound, another one stands in.</summary>
    static void cacheSoundAsset(string soundFile, string loaderPath, Action<CacheAudioClip> finCall)
    {
        var assets = GameInterface.sceneAssetMgr;
        if (assets is null || !assets.hasResource(loaderPath))
        {
            finCall(StandIn(soundFile, loaderPath));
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
            finCall(StandIn(soundFile, loaderPath));
        });
    }

    static CacheAudioClip StandIn(string soundFile, string loaderPath)
    {
        Log.ErrorOnce($"There is no sound {loaderPath}; another stands in for it");
        return new CacheAudioClip(SoundBook.Get(loaderPath), soundFile, loaderPath, false);
    }

    static void Release(CacheAudioClip clip)
    {
        if (clip.p_isformlocal) GameInterface.sceneAssetMgr?.release(clip.p_clip);
    }

    static bool IsSilence(string path) => Path.GetFileNameWithoutExtension(path) is "" or Silence;

    void unloadSkillSoundCache()
    {
        foreach (var sound in m_skillAudioAndroidDict.Values) AudioCenter.unloadSound(sound);
        m_skillAudioAndroidDict.Clear();
    }
}
