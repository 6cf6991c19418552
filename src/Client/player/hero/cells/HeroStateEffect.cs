namespace Client;

/// <summary>Keeps one particle effect on its node.</summary>
public sealed class HeroStateEffect : Component
{
    string shown = "";
    int m_bgeffect;

    public void setData(string name)
    {
        // Lists ask again and again for what is there already.
        if (shown == name) return;
        Remove();
        shown = name;
        if (name.Length > 0) m_bgeffect = UIParticleEffectManager.Instance.addUIParticleFX("", "", name, Node, 0, RQAdd: -1, rectRestric: true);
    }

    protected override void OnDestroy() => Remove();

    void Remove()
    {
        // The session may be over: its manager, not a new one.
        if (m_bgeffect != 0) GameInterface.uiEffectMgr?.removeFXByKey(m_bgeffect);
        m_bgeffect = 0;
    }
}
