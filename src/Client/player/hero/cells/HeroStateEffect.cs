namespace Client;

/// <summary>Shows one particle effect at a time on its node.</summary>
public sealed class HeroStateEffect : Component
{
    string shown = "";
    int m_bgeffect;

    public void setData(string name)
    {
        // Keeps an effect that is already shown, since lists often set an effect several times.
        if (shown == name) return;
        Remove();
        shown = name;
        if (name.Length > 0) m_bgeffect = UIParticleEffectManager.Instance.addUIParticleFX("", "", name, Node, 0, RQAdd: -1, rectRestric: true);
    }

    protected override void OnDestroy() => Remove();

    void Remove()
    {
        // Does not use Instance, which would create a new manager if the session has already ended.
        if (m_bgeffect != 0) GameInterface.uiEffectMgr?.removeFXByKey(m_bgeffect);
        m_bgeffect = 0;
    }
}
