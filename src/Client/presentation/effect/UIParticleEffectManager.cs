namespace Client;

/// <summary>Particle effects among windows.</summary>
public sealed class UIParticleEffectManager : BaseManager<UIParticleEffectManager>
{
    public bool IsStarted { get; private set; }

    public void start() => IsStarted = true;
}
