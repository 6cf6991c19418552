namespace Client;

/// <summary>What widgets need of the effects among windows.</summary>
public interface IUIEffectManager
{
    /// <summary>Adds an effect below a node and returns its key, or 0 when there is one already and only one may be.</summary>
    /// <param name="duration">Milliseconds; 0 keeps it until it is removed.</param>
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
