namespace Client;

/// <summary>Hides the scene during a finishing move, so that only the fighters are visible on a dark background.</summary>
public sealed class CameraKillSkillEffect() : BaseCameraEffect(EffectType.KILLSKILL)
{
    const string KILL_SCENE_BLACK_BG_PATH = "Prefabs/Scenes/Special001/Special001.prefab";

    static readonly Vector3 lightOffset = new(0, -0.1f, 0);

    object? m_killskillblackTemplate;
    Node? m_killskillblackGo;
    bool m_isshow;
    Color m_origioncamerabackgroundcolor;

    public void ShowKillSkillCamera()
    {
        // Resets the effect if the dark background was destroyed together with its scene.
        if (m_killskillblackGo is { IsDestroyed: true }) Release();
        // Ignores a second call, which would save black as the original background colour.
        if (m_isshow) return;
        m_isshow = true;
        if (CameraManager.Instance.GetWorldCamera() is { } camera) m_origioncamerabackgroundcolor = camera.Background;
        if (m_killskillblackGo.Exists()) showeffect();
        else if (m_killskillblackTemplate is null) LoadBlackBoard();
    }

    public override void Stop()
    {
        if (!m_isshow) return;
        var isPlaceThere = m_killskillblackGo is not { IsDestroyed: true };
        Release();
        if (isPlaceThere) ShowScenery(true);
    }

    void Release()
    {
        m_isshow = false;
        if (m_killskillblackGo.Exists()) m_killskillblackGo.Destroy();
        if (m_killskillblackTemplate is not null) GameInterface.sceneAssetMgr?.release(m_killskillblackTemplate);
        (m_killskillblackGo, m_killskillblackTemplate) = (null, null);
    }

    void LoadBlackBoard() => GameInterface.sceneAssetMgr?.getResourceInterface(KILL_SCENE_BLACK_BG_PATH, loaded =>
    {
        // Releases the template if another request has already created the background.
        if (m_killskillblackGo.Exists() || loaded is not Template template)
        {
            GameInterface.sceneAssetMgr.release(loaded);
            return;
        }
        m_killskillblackTemplate = loaded;
        m_killskillblackGo = template.Create();
        showeffect();
    });

    void showeffect()
    {
        m_killskillblackGo!.Active = m_isshow;
        if (!m_isshow) return;
        ShowScenery(false);
        if (SceneManager.Instance.m_templateRoot?.Find(SceneDefine.MAINLIGHT) is { } light) m_killskillblackGo.Position = light.Position + lightOffset;
    }

    void ShowScenery(bool isShown)
    {
        SceneManager.Instance.m_root?.Find(BaseScene.StaticPart)?.Active = isShown;
        if (CameraManager.Instance.GetWorldCamera() is not { } camera) return;
        camera.Clear = isShown ? ClearKind.Sky : ClearKind.Color;
        camera.Background = isShown ? m_origioncamerabackgroundcolor : Color.Black;
    }
}
