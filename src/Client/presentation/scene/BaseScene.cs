using System.Collections;

namespace Client;

/// <summary>A map with its ground, objects and settings.</summary>
public sealed class BaseScene(int scenenId)
{
    /// <summary>The node with the static part of a map.</summary>
    public const string StaticPart = "Combine";
    const int PartCount = 2;

    Template? p_rootGoTemplate;
    Template? p_templateGoTemplate;
    List<SceneModel> m_models = [];
    Action? m_loadFinCall;
    Action<int>? progress;
    bool isLoading;
    bool isneedDisable;
    int loadedParts;

    public int p_sceneId { get; } = scenenId;
    public Node? p_rootGo { get; private set; }
    public Node? p_templateGo { get; private set; }
    public MapSceneSettings? m_mapDetail { get; private set; }
    public bool isLoaded { get; private set; }
    public bool isDestroyed { get; private set; }

    /// <summary>Loads and shows the map.</summary>
    /// <param name="process">Receives the progress in percent.</param>
    public void showScene(Action? fin, Action<int>? process, bool autoRelease) => preLoad(fin, process, needDisable: false);

    /// <summary>Loads the map. A call during loading replaces the callbacks of the previous call.</summary>
    /// <param name="needDisable">Whether the map stays hidden.</param>
    public void preLoad(Action? fin, Action<int>? process, bool needDisable)
    {
        isneedDisable = needDisable;
        m_loadFinCall = fin;
        progress = process;
        if (isLoading || isDestroyed) return;
        if (isLoaded) Finish();
        else Load();
    }

    [ForScripts] public void setSceneEnable(bool enable, Action? fin, Action<int>? process)
    {
        if (!isLoaded || isLoading)
        {
            if (enable) preLoad(fin, process, needDisable: false);
            return;
        }
        setEnable(enable);
        fin?.Invoke();
    }

    public void setEnable(bool enable)
    {
        if (!isLoaded) return;
        p_rootGo?.Active = enable;
        p_templateGo?.Active = enable;
    }

    /// <summary>Plays an animation of the map.</summary>
    /// <param name="animId">The ID of a row in map_action_proto.</param>
    public void playMapAnim(int animId, Action? fincall)
    {
        if (map_action_proto.Instance.FindById(animId) is not { } row || p_rootGo?.Find(row.actionpath) is not { } node || node.Get<Animator>() is null)
        {
            fincall?.Invoke();
            return;
        }
        var player = node.Add<QorPlayAnimtion>();
        player.Play(row.actionname, () =>
        {
            player.Destroy();
            fincall?.Invoke();
        }, endenable: false);
    }

    public void pushRender()
    {
        if (m_mapDetail is { } map) SceneManager.Instance.pushRender(this, map.MakeMood());
    }

    public void popRender() => SceneManager.Instance.popRender(this);

    public void Destroy()
    {
        if (isDestroyed) return;
        isDestroyed = true;
        isLoaded = false;
        popRender();
        p_rootGo?.DestroyNow();
        p_templateGo?.DestroyNow();
        GameInterface.sceneAssetMgr?.release(p_rootGoTemplate);
        GameInterface.sceneAssetMgr?.release(p_templateGoTemplate);
        p_rootGo = p_templateGo = null;
        p_rootGoTemplate = p_templateGoTemplate = null;
        m_mapDetail = null;
        m_loadFinCall = null;
        EndLoading();
    }

    void Load()
    {
        isLoading = true;
        LoadingManager.Instance.ShowLoading(LoadingType.BUILDING_LOAD);
        var row = map_proto.Instance.FindById(p_sceneId);
        if (row is null) Log.Error($"There is no map {p_sceneId}");
        var name = row?.path[(row.path.LastIndexOf('/') + 1)..] ?? "";
        var settings = row?.prefabName is { Length: > 0 } prefabName ? prefabName : name + "Prefab";
        Request(row is null ? null : PathManager.Instance.getSceneTemplatePath(row.path), template => (p_rootGoTemplate, p_rootGo) = (template, CreateNode(template, name)));
        Request(row is null ? null : PathManager.Instance.getMapTemplate(name, settings), template => (p_templateGoTemplate, p_templateGo) = (template, CreateNode(template, settings)));
    }

    static Node CreateNode(Template template, string name)
    {
        var node = template.Create();
        node.Name = name;
        return node;
    }

    /// <summary>Loads an asset of the map. A missing asset counts as loaded, so that nothing waits for it forever.</summary>
    void Request(string? path, Action<Template> take)
    {
        var assets = GameInterface.sceneAssetMgr!;
        if (path is null || !assets.hasResource(path))
        {
            if (path is not null) Log.Error($"Map {p_sceneId} has no {path}");
            OnPartLoaded();
            return;
        }
        assets.getResourceInterface(path, loaded =>
        {
            if (isDestroyed)
            {
                assets.release(loaded);
                return;
            }
            if (loaded is Template template) take(template);
            OnPartLoaded();
        });
    }

    void OnPartLoaded()
    {
        loadedParts++;
        progress?.Invoke(loadedParts * 100 / PartCount);
        if (loadedParts < PartCount || isDestroyed) return;
        if (p_rootGo is { } root) StaticMerge.Merge(root.Find(StaticPart) ?? root);
        m_mapDetail = p_templateGo?.Get<MapSceneSettings>();
        m_models = p_templateGo?.GetAll<SceneModel>() ?? [];
        isLoaded = true;
        GameStart.Instance.StartCoroutine(WaitForModels());
    }

    IEnumerator WaitForModels()
    {
        while (!isDestroyed && !m_models.TrueForAll(static model => model.isLoadFin || model.IsDestroyed)) yield return null;
        if (isDestroyed) yield break;
        EndLoading();
        Finish();
    }

    void EndLoading()
    {
        if (!isLoading) return;
        isLoading = false;
        LoadingManager.Instance.HideLoading(LoadingType.BUILDING_LOAD);
    }

    void Finish()
    {
        setEnable(!isneedDisable);
        CallOnce(ref m_loadFinCall);
    }
}
