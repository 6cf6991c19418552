namespace Client;

/// <summary>What plays behind an emblem and on it.</summary>
sealed class EmblemGlow(Node behind, Node ground)
{
    int m_bgeffect, m_iconeffect;

    /// <summary>In place of what has played so far.</summary>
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
        {
            // The session may be over: its manager, not a new one.
            if (key != 0) GameInterface.uiEffectMgr?.removeFXByKey(key);
        }
        (m_bgeffect, m_iconeffect) = (0, 0);
    }

    int Add(string name, Node place) =>
        name.Length == 0 ? 0 : UIParticleEffectManager.Instance.addUIParticleFX(WndNameDefine.GUILD_CREATE_WND, "", name, place, 0, uiTop: ground.Get<UIWidget>());
}
