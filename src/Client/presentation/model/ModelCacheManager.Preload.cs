using System.Collections;
using ModelType = Client.BaseModel.ModelType;

namespace Client;

// Models that are loaded before somebody needs them, one a frame.
public sealed partial class ModelCacheManager
{
    List<ModelCatch<BaseModel>>? m_modelList = [];

    /// <param name="processCall">Takes the percentage of the models that are there.</param>
    public void preLoadModels(List<int> modelIdsTmp, Action? FinCall, Action<int>? processCall, ModelType modelType)
    {
        if (m_modelList is null) return;
        var added = modelIdsTmp.Distinct().Where(id => !m_modelList.Exists(entry => entry.model.p_modelId == id)).ToArray();
        if (FinCall is not null && added.Length == 0)
        {
            FinCall();
            return;
        }
        var priority = modelType == ModelType.BATTLE ? PRIORITY_BATTLE : PRIORITY_NORMAL;
        foreach (var id in added) m_modelList.Add(new ModelCatch<BaseModel>(new BaseModel(id, 0, modelType, float.NaN, 0, 0), priority));
        GameStart.Instance.StartRoutine(Preload(FinCall, processCall));
    }

    /// <summary>Destroys all models that are not in use by others.</summary>
    public void clearAll()
    {
        foreach (var entry in m_modelList ?? []) entry.model.onDestroy(OwnPriority);
        m_modelList?.Clear();
        foreach (var entry in m_singlemodelList ?? []) entry.model.onDestroy();
        m_singlemodelList?.Clear();
    }

    /// <summary>Forgets the models whose nodes went with a scene.</summary>
    public void checkAllCatchModels()
    {
        m_modelList?.RemoveAll(entry => IsUnloaded(entry.model));
        m_singlemodelList?.RemoveAll(entry => !entry.model.IsLoadingModel && !entry.model.p_Node.Exists());
    }

    IEnumerator Preload(Action? FinCall, Action<int>? processCall)
    {
        var (needed, finished) = (m_modelList!.Count(entry => IsUnloaded(entry.model)), 0);
        // The list may change between two frames.
        for (var i = 0; i < m_modelList?.Count; i++)
        {
            if (IsUnloaded(m_modelList[i].model)) m_modelList[i].model.asyncCreateModel(OneIsThere);
            yield return null;
        }

        void OneIsThere()
        {
            finished++;
            processCall?.Invoke(needed == 0 ? 0 : finished * 100 / needed);
            if (finished != needed) return;
            foreach (var entry in m_modelList ?? [])
            {
                if (!entry.m_isUse) entry.model.cleanToReuse(m_modelBox!);
            }
            FinCall?.Invoke();
        }
    }

    static bool IsUnloaded(BaseModel model) => !model.IsLoadingModel && !model.p_ModelNode.Exists();
}
