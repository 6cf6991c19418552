namespace Client;

public sealed partial class SceneManager
{
    /// <summary>Lighting that was applied to the scene.</summary>
    /// <param name="owner">The object that has applied the lighting. Null for the map's own lighting.</param>
    readonly record struct RenderSettingArg(Atmosphere mood, object? owner);

    readonly List<RenderSettingArg> m_argStack = [];
    Atmosphere? m_curArg;

    public void initSceneAfterLoad(int SceneId)
    {
        m_mapDetail = m_templateRoot?.Get<MapSceneSettings>();
        var isLogin = SceneId == SceneDefine.SCENE_ID_LOGIN;
        if (m_mapDetail is { } map)
        {
            ReSetSceneCameraPos();
            CameraManager.Instance.InitCameraAfterSceneLoad(SceneId == SceneDefine.SCENE_ID_MAINCITY);
            m_argStack.Clear();
            Push(new RenderSettingArg(map.MakeMood(), null));
        }
        else if (!isLogin) LoggerHelper.Error($"Wrong MapPrefab!!!{SceneId}", true);
        if (m_allScenes.ContainsKey(SceneId)) ShadowManager.Instance.setShadowShow(SceneId);
        else if (!isLogin) LoggerHelper.Error($"Wrong BaseScene!!!{SceneId}", true);
    }

    public void ReSetSceneCameraPos()
    {
        if (m_mapDetail is not { } map || CameraManager.Instance.GetWorldCamera() is not { } camera) return;
        camera.Node.Position = map.CameraPos;
        camera.Node.WorldAngles = map.CameraRotation;
        (camera.Background, camera.FieldOfView) = (map.CameraBackGroud, map.FiledOfView);
    }

    /// <summary>Applies temporary lighting, for a scene that is shown over the current one or for a time of day.</summary>
    public void pushRender(object owner, Atmosphere mood) => Push(new RenderSettingArg(mood, owner));

    /// <summary>Removes the lighting that this owner applied last, even if a different owner has applied lighting since.</summary>
    public void popRender(object owner)
    {
        var at = m_argStack.FindLastIndex(arg => arg.owner == owner);
        if (at < 0) return;
        m_argStack.RemoveAt(at);
        if (m_argStack.Count > 0) Apply(m_argStack[^1].mood);
    }

    public void setCurrentSceneShow(bool show)
    {
        m_templateRoot?.Active = show;
        m_root?.Active = show;
        if (!show) RemoveFog();
        else if (m_curArg is { } mood) Apply(mood);
    }

    void Push(RenderSettingArg arg)
    {
        m_argStack.Add(arg);
        Apply(arg.mood);
    }

    void Apply(Atmosphere mood)
    {
        m_curArg = mood;
        if (GamePerformance.Instance.IsUseSceneEffect) World.Current.Service<RenderScene>().DefaultAtmosphere = mood;
        else RemoveFog();
    }

    static void RemoveFog()
    {
        var scene = World.Current.Service<RenderScene>();
        scene.DefaultAtmosphere = scene.DefaultAtmosphere with { Fog = scene.DefaultAtmosphere.Fog with { Z = 0 } };
    }

    static void onPerformanceChange() => CameraManager.Instance.updatePerformence();
}
