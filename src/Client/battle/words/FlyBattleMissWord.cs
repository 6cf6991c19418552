namespace Client;

/// <summary>The mark for an attack that missed. The template contains the animation. This class only reports when the animation has ended.</summary>
public sealed class FlyBattleMissWord : WoxComponent
{
    const float m_showintotaltime = 0.8f;
    const float m_showouttotaltime = 0.6f;

    public Action? p_onShowEndCall { get; set; }

    public void playAction() => DelayCall(m_showintotaltime + m_showouttotaltime, () => p_onShowEndCall?.Invoke());
}
