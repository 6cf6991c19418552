/*
 * Fills the cache before models are needed, and clears out entries. preLoadModels adds the entries
 * at once and leaves the loading to the Preload coroutine, which reports progress, parks unused
 * models under m_modelBox and then runs FinCall. The entries live in m_modelList, and single
 * models in m_singlemodelList; either list may be null.
 */
using System.Collections;
using ModelType = Client.BaseModel.ModelType;

namespace Client;

// Preloads models, one per frame.
public sealed partial class ModelCacheManager
{
    List<ModelCatch<BaseModel>>? m_modelList = [];

    /// <param name="processCall">Receives the percentage of models that are loaded.</param>
    public void preLoadModels(List<int> modelIdsTmp, Action? FinCall, Action<int>? processCall, ModelType modelType)
    {
        if (m_modelList is null) return;
        // Keeps each new id once: 5, 5, 7 with 7 already in the list gives only 5.
        var added = modelIdsTmp.Distinct().Where(id => !m_modelList.Exists(entry => entry.model.p_modelId == id)).ToArray();
        if (FinCall is not null && added.Length == 0)
        {
            FinCall();
            return;
        }
        var priority = modelType == ModelType.BATTLE ? PRIORITY_BATTLE : PRIORITY_NORMAL;
        // The entries are added before loading starts, so another call in the meantime finds them
        // and creates no duplicates.
        foreach (var id in added) m_modelList.Add(new ModelCatch<BaseModel>(new BaseModel(id, 0, modelType, float.NaN, 0, 0), priority));
        GameStart.Instance.StartCoroutine(Preload(FinCall, processCall));
    }

    /// <summary>Destroys all models in the cache, including those in use.</summary>
    public void clearAll()
    {
        foreach (var entry in m_modelList ?? []) entry.model.onDestroy(OwnPriority);
        m_modelList?.Clear();
        foreach (var entry in m_singlemodelList ?? []) entry.model.onDestroy();
        m_singlemodelList?.Clear();
    }

    /// <summary>Removes models whose nodes were destroyed with a scene.</summary>
    public void checkAllCatchModels()
    {
        // Models that are still loading have no nodes yet, and must be kept.
        m_modelList?.RemoveAll(entry => IsUnloaded(entry.model));
        m_singlemodelList?.RemoveAll(entry => !entry.model.IsLoadingModel && !entry.model.p_Node.Exists());
    }

    IEnumerator Preload(Action? FinCall, Action<int>? processCall)
    {
        // Also waits for models that an earlier call is still loading.
        var waiting = m_modelList!.Select(static entry => entry.model).Where(static model => !model.p_ModelNode.Exists()).ToArray();
        // begun counts the models whose turn has come, told the ones already reported.
        var (begun, told) = (0, 0);
        while (told < waiting.Length)
        {
            // begun advances within the condition, so begun - 1 is the model just tested. One that
            // is already loading is not started again.
            if (begun < waiting.Length && IsUnloaded(waiting[begun++])) waiting[begun - 1].asyncCreateModel(static () => { });
            // Looks only at begun models, since those not yet started are not loading either and
            // would count as finished. With 4 models, 2 finished and 1 reported, it reports 2 *
            // 100 / 4 = 50.
            for (var there = waiting.Take(begun).Count(static model => !model.IsLoadingModel); told < there; told++) processCall?.Invoke((told + 1) * 100 / waiting.Length);
            yield return null;
        }
        foreach (var entry in m_modelList ?? [])
        {
            // Models that were taken into use during the preload stay where they are.
            if (!entry.m_isUse) entry.model.cleanToReuse(m_modelBox!);
        }
        FinCall?.Invoke();
    }

    /// <summary>
    /// True before a load has started and after the nodes were destroyed.
    /// </summary>
    static bool IsUnloaded(BaseModel model) => !model.IsLoadingModel && !model.p_ModelNode.Exists();
}
