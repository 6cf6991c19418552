namespace Client;

/// <summary>A blow that missed. The template moves the mark; this knows how long it takes.</summary>
public sealed class FlyBattleMissWord : WoxComponent
{
    const float m_showintotaltime = 0.8f;
    const float m_showouttotaltime = 0.6f;

    public Action? p_onShowEndCall { get; set; }

    public void playAction() => DelayCall(m_showintotaltime + m_showouttotaltime, () => p_onShowEndCall?.Invoke());
}
