using static Shared.GuideDefine;

namespace Client;

/// <summary>
/// Moves the finger back and forth, or slides it repeatedly in one direction. The movement advances by the same step in each frame, however long the
/// frame takes.
/// </summary>
public sealed class GuideFingerTween : WoxComponent
{
    const float TimeStep = 0.0666f, MoveDuration = 0.8f, SlideSpeed = 100;

    int m_type;
    /// <summary>0 while the finger moves away from its starting position, 1 while it moves back.</summary>
    int m_index;
    bool m_isplaying;
    float m_movetime, m_changetime;
    Vector3 m_origionfrompos, m_origiontopos;
    Vector3 m_frompos, m_topos;

    bool IsSlide => m_type == (int)GuideWordFingerType.FINGERSLIP;

    public void PlayForwad(int type, Vector3 from, Vector3 to)
    {
        m_type = type;
        m_index = 0;
        m_movetime = 0;
        m_isplaying = true;
        (m_frompos, m_topos) = (m_origionfrompos, m_origiontopos) = (from, to);
        m_changetime = IsSlide ? Vector3.Distance(from, to) / SlideSpeed : MoveDuration;
        ResetToBeginning();
    }

    public void StopAction() => m_isplaying = false;

    public void ResetToBeginning() => Node.LocalPosition = m_frompos;

    protected override void OnUpdate()
    {
        if (!m_isplaying) return;
        m_movetime += TimeStep;
        if (m_movetime < m_changetime) Node.LocalPosition = m_frompos + (m_topos - m_frompos) * Ease(m_movetime / m_changetime);
        else ReverseDirection();
    }

    void ReverseDirection()
    {
        (m_movetime, m_index) = (0, 1 - m_index);
        if (!IsSlide) (m_frompos, m_topos) = m_index == 0 ? (m_origionfrompos, m_origiontopos) : (m_origiontopos, m_origionfrompos);
    }

    float Ease(float progress) => IsSlide ? progress : m_index == 0 ? progress * progress : progress * (2 - progress);
}
