/*
 * Collects the effects and templates that a battle needs and reports how far their loading has
 * come. Skills are broken down into effect IDs, and each effect not yet listed is pre-cached at
 * once, while templates only wait in a list until startLoad requests them through a coroutine.
 * getPercent combines both kinds of progress. The loadedPaths list is also the token of the
 * current run: clear replaces it, which stops a running coroutine and makes late answers
 * recognisable.
 */
using System.Collections;

namespace Client;

public sealed class PreloadManager : BaseManager<PreloadManager>
{
    readonly List<string> m_loadList = [];
    readonly List<BaseEffect> m_effectLoadList = [];
    List<string> loadedPaths = [];
    int m_loadTemplatePercent;
    int m_LoadModelPercent;

    public void preLoadSkillBySkillId(int skillId) => preLoadSkill(ActiveSkillData.Of(skillId));

    public void preLoadSkill(ActiveSkillData skilldata)
    {
        foreach (var effect in skilldata.m_sing_fx) preloadEffectFx(effect);
        foreach (var frame in skilldata.m_frames) PreloadFrame(frame);
        if (skilldata.m_buffid != 0 && skilldata.m_skillbuffData.m_displayid != 0) preloadEffectFx(skilldata.m_skillbuffData.m_displayid);
    }

    /// <summary>
    /// The check by ID keeps an effect that several skills share from being cached twice and
    /// counted twice in the average of getPercent.
    /// </summary>
    public void preloadEffectFx(int effectId)
    {
        if (!m_effectLoadList.Exists(effect => effect.p_effectId == effectId)) addPreLoadEffect(Global.effectMgr.PreCacheEffect(effectId));
    }

    /// <summary>Does nothing by itself. Scripts can replace this method.</summary>
    [ForScripts] public void preloadModel(int modelid, int rideId, int rideLevel) { }

    public void addPreLoadTemplate(string path, bool isInit = false)
    {
        if (!m_loadList.Contains(path)) m_loadList.Add(path);
    }

    public void addPreLoadEffect(BaseEffect effect) => m_effectLoadList.Add(effect);

    public void startLoad()
    {
        m_loadTemplatePercent = 0;
        m_LoadModelPercent = 0;
        // Removes missing assets, since a request for them is never answered and the battle would wait forever.
        m_loadList.RemoveAll(path => !GameInterface.sceneAssetMgr!.hasResource(path));
        if (m_loadList.Count > 0) GameStart.Instance.StartCoroutine(LoadTemplates(loadedPaths));
    }

    /// <summary>
    /// Averages the kinds of assets that are in use, with integer division. With effects at 50 on
    /// average and templates at 100, the result is (50 + 100) / 2 = 75. An empty list is not
    /// counted, and with nothing to load the result is 100, so that a waiting caller can go on.
    /// </summary>
    public int getPercent()
    {
        var parts = (m_effectLoadList.Count > 0 ? 1 : 0) + (m_loadList.Count > 0 ? 1 : 0);
        if (parts == 0) return 100;
        var effects = m_effectLoadList.Count == 0 ? 0 : m_effectLoadList.Sum(effect => effect.p_loadPercent) / m_effectLoadList.Count;
        return (effects + m_loadTemplatePercent + m_LoadModelPercent) / parts;
    }

    /// <summary>Releases the templates. The loaded effects stay in their pool for later battles.</summary>
    public void clear()
    {
        foreach (var path in loadedPaths) GameInterface.sceneAssetMgr!.release(path);
        loadedPaths = [];
        m_loadList.Clear();
        m_effectLoadList.Clear();
        m_loadTemplatePercent = 0;
        m_LoadModelPercent = 0;
    }

    void PreloadFrame(ActiveSkillFrameData frame)
    {
        // Here "0" as text means no effect. Other text must be an integer, or int.Parse throws.
        if (frame.m_hit_fx != "0") preloadEffectFx(int.Parse(frame.m_hit_fx, CultureInfo.InvariantCulture));
        foreach (var effect in frame.m_frame_fx) preloadEffectFx(effect);
        if (frame.m_vitro_id != 0 && vitro_display_proto.Instance.FindById(frame.m_vitro_id) is { } vitro) preloadEffectFx(vitro.effect_id);
    }

    IEnumerator LoadTemplates(List<string> mine)
    {
        var requested = 0;
        // Compares references, not contents, so the loop ends on the first frame after clear.
        // Requests are spread out, one per frame.
        while (mine == loadedPaths && requested < m_loadList.Count)
        {
            var path = m_loadList[requested++];
            GameInterface.sceneAssetMgr!.getResourceInterface(path, asset => Loaded(path, asset));
            yield return null;
        }

        void Loaded(string path, object? asset)
        {
            if (mine != loadedPaths)
            {
                // Releases the template immediately, since the list was cleared while the template was loading.
                GameInterface.sceneAssetMgr!.release(asset);
                return;
            }
            // A null asset is not recorded, so clear won't release it, but the percentage is still
            // updated.
            if (asset is not null) mine.Add(path);
            m_loadTemplatePercent = requested * 100 / m_loadList.Count;
        }
    }
}
