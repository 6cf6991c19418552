namespace Client;

/// <summary>Shows one particle effect at a time on its node.</summary>
public sealed class HeroStateEffect : Component
{
    string shown = "";
    int m_bgeffect;

    public void setData(string name)
    {
        // Lists often set the effect that is already shown.
        if (shown == name) return;
        Remove();
        shown = name;
        if (name.Length > 0) m_bgeffect = UIParticleEffectManager.Instance.addUIParticleFX("", "", name, Node, 0, RQAdd: -1, rectRestric: true);
    }

    protected override void OnDestroy() => Remove();

    void Remove()
    {
        // After the session has ended, Instance would create a new manager.
        if (m_bgeffect != 0) GameInterface.uiEffectMgr?.removeFXByKey(m_bgeffect);
        m_bgeffect = 0;
    }
}
