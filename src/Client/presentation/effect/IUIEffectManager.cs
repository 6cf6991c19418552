namespace Client;

/// <summary>Shows effects in windows. Widgets use this interface instead of the effect manager itself.</summary>
public interface IUIEffectManager
{
    /// <summary>
    /// Adds an effect as a child of a node and returns the effect's key. If candup is false and the effect already exists in the same window and
    /// group, adds nothing and returns 0.
    /// </summary>
    /// <param name="duration">In milliseconds. 0 keeps the effect until it is removed.</param>
    int addUIParticleFX(string wndName, string tagName, string fxName, Node parent, int duration = 3000,
        float xOffset = 0, float yOffset = 0, float zOffset = 0, bool candup = true, Action? action = null,
        UIWidget? uiTop = null, int RQAdd = 1, float Scale = 1, bool ScaleNormalized = false, bool rectRestric = false);

    void hideByKey(int key);
    void showByKey(int key);
    void removeFXByKey(int key);
    bool isHide(int key);
}

public static partial class GameInterface
{
    public static IUIEffectManager? uiEffectMgr;
}
