namespace Client;

/// <summary>Scenes that play by themselves. Scripts begin them; the next change of place ends them.</summary>
public sealed class CutSceneManager : BaseManager<CutSceneManager>
{
    /// <summary>For scripts.</summary>
    public bool p_isCuting { get; set; }

    string m_curLoadScenePath = "";
    Template? m_curCutSceneTemplate;
    Node? m_curCutSceneGo;
    DirectorController? m_curCutScene;

    /// <param name="path">A template below "Prefabs/Scenes/".</param>
    /// <param name="finCall">Called when it has played through, not when it is stopped.</param>
    public void startCutScene(string path, Action? finCall)
    {
        if (path == m_curLoadScenePath) return;
        stopCutScene();
        m_curLoadScenePath = path;
        var asset = PathManager.Instance.getSceneTemplatePath(path);
        if (!GameInterface.sceneAssetMgr!.hasResource(asset)) GiveUp(asset, finCall);
        else GameInterface.sceneAssetMgr.getResourceInterface(asset, loaded =>
        {
            if (path == m_curLoadScenePath && loaded is Template template)
            {
                Play(template, finCall);
                return;
            }
            GameInterface.sceneAssetMgr.release(loaded);
            if (path == m_curLoadScenePath) GiveUp(asset, finCall);
        });
    }

    /// <summary>Whoever waits for the end must not wait for ever.</summary>
    void GiveUp(string asset, Action? finCall)
    {
        LoggerHelper.Error($"There is no cut-scene {asset}");
        m_curLoadScenePath = "";
        finCall?.Invoke();
    }

    public void stopCutScene()
    {
        m_curLoadScenePath = "";
        if (m_curCutScene is { } scene)
        {
            m_curCutScene = null;
            scene.stop();
            EffectManager.Instance.endAndDisposeDynamicEffect();
        }
        m_curCutSceneGo?.DestroyNow();
        m_curCutSceneGo = null;
        if (m_curCutSceneTemplate is not null) GameInterface.sceneAssetMgr?.release(m_curCutSceneTemplate);
        m_curCutSceneTemplate = null;
    }

    void Play(Template template, Action? finCall)
    {
        m_curLoadScenePath = "";
        DirectorActor.Attach();
        m_curCutSceneTemplate = template;
        m_curCutSceneGo = template.Create();
        m_curCutScene = m_curCutSceneGo.Add<DirectorController>();
        m_curCutScene.Play(finCall);
    }
}
