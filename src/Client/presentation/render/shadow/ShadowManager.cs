namespace Client;

/// <summary>The settings of the scene's shadows. It lives as long as the program.</summary>
public sealed class ShadowManager
{
    static ShadowManager? m_instance;

    public static ShadowManager Instance => m_instance ??= new ShadowManager();

    /// <summary>Whether figures cast shadows of their own shape. Otherwise they have round ones.</summary>
    public bool p_isDynamicShadow => GamePerformance.Instance.IsDynamicShadow;

    /// <summary>Sets the height of the ground on which the new scene's shadows fall. It is the height of the main light.</summary>
    public void setShadowShow(int sceneid)
    {
        if (SceneManager.Instance.m_templateRoot?.Find(SceneDefine.MAINLIGHT) is not { } light || SceneManager.Instance.m_root is not { } root) return;
        foreach (var view in root.GetAll<MeshView>()) view.GroundHeight = light.Position.Y;
    }
}
