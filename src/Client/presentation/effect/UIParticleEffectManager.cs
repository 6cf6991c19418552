namespace Client;

/// <summary>Particle effects among windows, known by their keys.</summary>
public sealed class UIParticleEffectManager : BaseManager<UIParticleEffectManager>
{
    readonly Dictionary<int, Node> effects = [];
    int lastKey;

    public bool IsStarted { get; private set; }

    public void start() => IsStarted = true;

    /// <param name="duration">Milliseconds; 0 goes on.</param>
    public int addUIParticleFX(string wndName, string tagName, string fxName, Node parent, int duration, float xOffset, float yOffset, float zOffset,
        bool candup, Action? action, UIWidget? uiTop, int RQAdd, float Scale, bool ScaleNormalized, bool rectRestric)
    {
        var effect = new Node(fxName, parent) { LocalPosition = new(xOffset, yOffset, zOffset), LocalScale = new(Scale) };
        effects[++lastKey] = effect;
        return lastKey;
    }

    public Node? getFXByKey(int key) => effects.GetValueOrDefault(key) is { IsDestroyed: false } effect ? effect : null;

    public void removeFXByKey(int key)
    {
        if (effects.Remove(key, out var effect)) effect.Destroy();
    }
}
