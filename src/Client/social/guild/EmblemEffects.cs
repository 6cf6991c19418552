namespace Client;

sealed class EmblemEffects(Node behind, Node ground)
{
    int m_bgeffect, m_iconeffect;

    public void Show(int background)
    {
        Clear();
        if (guild_bg.Instance.FindById(background) is not { } row) return;
        m_bgeffect = Add(row.bgeffect, behind);
        m_iconeffect = Add(row.iconeffect, ground);
    }

    public void Clear()
    {
        foreach (var key in (int[])[m_bgeffect, m_iconeffect])
            if (key != 0) Global.uiEffectMgr?.removeFXByKey(key);
        (m_bgeffect, m_iconeffect) = (0, 0);
    }

    int Add(string name, Node parent) =>
        name.Length == 0 ? 0 : UIParticleEffectManager.Instance.addUIParticleFX(WndNameDefine.GUILD_CREATE_WND, "", name, parent, 0, uiTop: ground.Get<UIWidget>());
}
