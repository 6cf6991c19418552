namespace Client;

// Loads and releases clips. A source keeps its clip until it gets the next one.
public sealed partial class SoundManager
{
    /// <summary>The file name for no sound in tables.</summary>
    const string Silence = "0";

    /// <summary>Unused clips that are kept for reuse, by path.</summary>
    readonly Dictionary<string, CacheAudioClip> m_audioClipDict = [];
    readonly Dictionary<string, int> m_audioAndroidDict = [];
    readonly Dictionary<string, int> m_skillAudioAndroidDict = [];

    /// <summary>Frequent sounds, whose clips are kept after use.</summary>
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

    /// <summary>Takes back a clip from a source, and keeps or releases it.</summary>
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

    /// <summary>Loads a sound and always calls back. Missing and invalid sounds are replaced by another one.</summary>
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

    static bool IsSilence(string path) => Path.GetFileNameWithoutExtension(path) is "" or Silence;

    void unloadSkillSoundCache()
    {
        foreach (var sound in m_skillAudioAndroidDict.Values) AudioCenter.unloadSound(sound);
        m_skillAudioAndroidDict.Clear();
    }
}
