namespace Client;

/// <summary>Shows one particle effect at a time on its node.</summary>
public sealed class HeroStateEffect : Component
{
    string shown = "";
    int m_bgeffect;

    public void setData(string name)
    {
        // Does not restart an effect that is already shown, since lists often set an effect several times.
        if (shown == name) return;
        Remove();
        shown = name;
        if (name.Length > 0) m_bgeffect = UIParticleEffectManager.Instance.addUIParticleFX("", "", name, Node, 0, RQAdd: -1, rectRestric: true);
    }

    protected override void OnDestroy() => Remove();

    void Remove()
    {
        if (m_bgeffect != 0) Global.uiEffectMgr?.removeFXByKey(m_bgeffect);
        m_bgeffect = 0;
    }
}
