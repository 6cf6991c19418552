namespace Client;

/// <summary>The settings of the scene's shadows. The manager exists until the program ends, even if the game restarts.</summary>
public sealed class ShadowManager
{
    static ShadowManager? m_instance;

    public static ShadowManager Instance => m_instance ??= new ShadowManager();

    /// <summary>Whether the shadows of figures have the figure's shape. If false, they are round.</summary>
    public bool p_isDynamicShadow => GamePerformance.Instance.IsDynamicShadow;

    /// <summary>
    /// Sets the height of the ground on which the new scene's shadows appear. By convention, the main light of each map is placed at this height,
    /// which does not change the lighting.
    /// </summary>
    public void setShadowShow(int sceneid)
    {
        if (SceneManager.Instance.m_templateRoot?.Find(SceneDefine.MAINLIGHT) is not { } light || SceneManager.Instance.m_root is not { } root) return;
        foreach (var view in root.GetAll<MeshView>()) view.GroundHeight = light.Position.Y;
    }
}
