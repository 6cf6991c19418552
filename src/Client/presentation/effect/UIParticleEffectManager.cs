using System.Numerics;

namespace Client;

/// <summary>Particle effects among windows.</summary>
public sealed class UIParticleEffectManager : BaseManager<UIParticleEffectManager>, IUIEffectManager
{
    sealed record UIParticleFX(int Key, string Wnd, string Tag, string Name, string Path)
    {
        public Node? Node;
        public int Shown = 1;
        public bool IsHidden => Shown < 1;
    }

    readonly Dictionary<int, UIParticleFX> effects = [];
    int lastKey;

    public UIParticleEffectManager() => GameInterface.uiEffectMgr = this;

    public bool IsStarted { get; private set; }

    public void start() => IsStarted = true;

    public int addUIParticleFX(string wndName, string tagName, string fxName, Node parent, int duration = 3000,
        float xOffset = 0, float yOffset = 0, float zOffset = 0, bool candup = true, Action? action = null,
        UIWidget? uiTop = null, int RQAdd = 1, float Scale = 1, bool ScaleNormalized = false, bool rectRestric = false)
    {
        if (!candup && effects.Values.Any(e => (e.Wnd, e.Tag, e.Name) == (wndName, tagName, fxName))) return 0;
        var effect = new UIParticleFX(++lastKey, wndName, tagName, fxName, PathManager.Instance.getUIEffectsPath(fxName));
        effects[effect.Key] = effect;
        GameInterface.sceneAssetMgr?.getResourceInterface(effect.Path, asset =>
        {
            if (!effects.ContainsKey(effect.Key) || parent.IsDestroyed || asset is not Template template)
            {
                GameInterface.sceneAssetMgr?.release(asset);
                return;
            }
            var node = effect.Node = template.Create(parent);
            node.LocalPosition = new Vector3(xOffset, yOffset, zOffset);
            node.LocalScale *= Scale;
            var place = node.Add<UISortBehaviour>();
            if (rectRestric) place.initWithRect(uiTop ?? parent.Get<UIWidget>(), RQAdd);
            else place.init(uiTop ?? parent.Get<UIWidget>(), RQAdd);
            node.Active = !effect.IsHidden;
            action?.Invoke();
        });
        if (duration > 0) GameStart.Instance.DelayCall(duration / 1000f, () => removeFXByKey(effect.Key));
        return effect.Key;
    }

    public void hideByKey(int key) => Show(key, -1);
    public void showByKey(int key) => Show(key, 1);
    public bool isHide(int key) => effects.GetValueOrDefault(key)?.IsHidden ?? false;

    /// <summary>None once the effect is over.</summary>
    public object? getFXByKey(int key) => effects.GetValueOrDefault(key);

    public void removeFXByKey(int key)
    {
        if (!effects.Remove(key, out var effect)) return;
        if (!effect.Node.Exists()) return;
        effect.Node.Destroy();
        GameInterface.sceneAssetMgr?.release(effect.Path);
    }

    void Show(int key, int change)
    {
        if (effects.GetValueOrDefault(key) is not { } effect) return;
        effect.Shown += change;
        if (effect.Node.Exists()) effect.Node.Active = !effect.IsHidden;
    }
}
