namespace Client;

/// <summary>
/// Shows an effect for two seconds. The code that creates an instance must call its update method in every frame, since <see cref="FlyWordManager"/>
/// does not do so.
/// </summary>
public sealed class FlySceneEffect : BaseFlyer
{
    const float m_durationtime = 2;

    Node? m_effectObject;
    int m_uiffectKey;
    float m_staytime;
    bool m_isshowing;

    /// <summary>
    /// Shows an effect and removes it at the end. The effect is given as a node, as a key in <see cref="UIParticleEffectManager"/>, or both.
    /// </summary>
    public void ShowEffect(Node? effect, int uiEffectKey = 0)
    {
        RemoveEffect();
        m_effectObject = effect;
        m_uiffectKey = uiEffectKey;
        m_staytime = 0;
        m_isshowing = true;
    }

    public void stopEffect()
    {
        m_isshowing = false;
        RemoveEffect();
    }

    public void RemoveEffect()
    {
        m_effectObject?.Destroy();
        m_effectObject = null;
        if (m_uiffectKey != 0) UIParticleEffectManager.Instance.removeFXByKey(m_uiffectKey);
        m_uiffectKey = 0;
    }

    public override void update(int time, int interval)
    {
        if (!m_isshowing) return;
        m_staytime += World.Current.Clock.Delta;
        if (m_staytime > m_durationtime) stopEffect();
    }

    public override void destoryAll() => stopEffect();
}
