namespace Client;

/// <summary>The shadows of the scene. It lives as long as the program.</summary>
public sealed class ShadowManager
{
    static ShadowManager? m_instance;

    public static ShadowManager Instance => m_instance ??= new ShadowManager();

    /// <summary>Figures cast shadows in their own shape; without them they stand on round blots.</summary>
    public bool p_isDynamicShadow => GamePerformance.Instance.IsDynamicShadow;
}
