using SceneMapType = Client.SceneDefine.SceneMapType;

namespace Client;

// Leaves the current scene and releases its resources.
public sealed partial class SceneManager
{
    void Leave(Change change)
    {
        CutSceneManager.Instance.stopCutScene();
        LeavePlace();
        (m_currentScene, m_root, m_templateRoot, m_mapDetail) = (null, null, null, null);
        SceneName = change.Path[(change.Path.LastIndexOf('/') + 1)..];
        m_argStack.Clear();
        if (change.Destroys)
        {
            foreach (var scene in m_allScenes.Values) scene.Destroy();
            m_allScenes.Clear();
        }
        if (change.Releases) ReleaseServices();
    }

    void LeavePlace()
    {
        switch (currentType)
        {
            case SceneMapType.GUILDTERRITORY: GuildTerritoryCityManager.Instance.onLeaveMainCity(); break;
            case SceneMapType.WORLD: BuildingCityManager.Instance.onLeaveMainCity(); break;
            case SceneMapType.BATTLE when p_mapType != SceneMapType.BATTLE: BattleManager.Instance.OnInterruptLeaveBattle(); break;
        }
        currentType = SceneMapType.NULL;
    }

    static void ReleaseServices()
    {
        UICenterManager.Instance.onSceneClear();
        FlyWordManager.Instance.clearOnChangeScene();
        CameraManager.Instance.onSceneLeave();
        HeadManager.Instance.disposeAll();
        EffectManager.Instance.onSceneLoadClear();
        SoundManager.Instance.onSceneClear();
        GameInterface.sceneAssetMgr!.purgeCached();
        CommandBufferShadowManager.Instance.ClearAllShaodw();
        AnimationInstancingManager.Instance.ClearAnimation();
    }
}
