namespace Client;

/// <summary>Plays cut-scenes. Scripts start them, and the next change of scene stops them.</summary>
public sealed class CutSceneManager : BaseManager<CutSceneManager>
{
    /// <summary>Whether a cut-scene is playing. Only scripts use this.</summary>
    public bool p_isCuting { get; set; }

    string m_curLoadScenePath = "";
    Template? m_curCutSceneTemplate;
    Node? m_curCutSceneGo;
    DirectorController? m_curCutScene;

    /// <param name="path">The path of a template in "Prefabs/Scenes/".</param>
    /// <param name="finCall">Called when the cut-scene has played to its end, but not when it is stopped.</param>
    public void startCutScene(string path, Action? finCall)
    {
        if (path == m_curLoadScenePath) return;
        stopCutScene();
        m_curLoadScenePath = path;
        var asset = PathManager.Instance.getSceneTemplatePath(path);
        if (!GameInterface.sceneAssetMgr!.hasResource(asset)) ReportMissing(asset, finCall);
        else GameInterface.sceneAssetMgr.getResourceInterface(asset, loaded =>
        {
            if (path == m_curLoadScenePath && loaded is Template template)
            {
                Play(template, finCall);
                return;
            }
            GameInterface.sceneAssetMgr.release(loaded);
            if (path == m_curLoadScenePath) ReportMissing(asset, finCall);
        });
    }

    /// <summary>Logs that the cut-scene is missing, and calls back anyway, so that the caller does not wait forever.</summary>
    void ReportMissing(string asset, Action? finCall)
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
