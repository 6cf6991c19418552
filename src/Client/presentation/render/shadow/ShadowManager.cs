namespace Client;

/// <summary>The shadows of the scene. It lives as long as the program.</summary>
public sealed class ShadowManager
{
    static ShadowManager? m_instance;

    public static ShadowManager Instance => m_instance ??= new ShadowManager();

    /// <summary>Figures cast shadows in their own shape; without them they stand on round blots.</summary>
    public bool p_isDynamicShadow => GamePerformance.Instance.IsDynamicShadow;

    /// <summary>Lets the shadows of the new place fall on its ground, which lies as high as its main light stands.</summary>
    public void setShadowShow(int sceneid)
    {
        if (SceneManager.Instance.m_templateRoot?.Find(SceneDefine.MAINLIGHT) is not { } light || SceneManager.Instance.m_root is not { } root) return;
        foreach (var view in root.GetAll<MeshView>()) view.GroundHeight = light.Position.Y;
    }
}
