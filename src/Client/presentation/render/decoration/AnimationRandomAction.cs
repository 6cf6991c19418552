/*
 * Alternates between a randomly picked wait and a randomly picked action. OnUpdate counts time
 * while m_iswait is set, then calls ReOnceBegin, and sets the flag again once the action has
 * played through. onCreated keeps the animator disabled until ReOnceBegin first runs.
 */
namespace Client;

public sealed class AnimationRandomAction : WoxComponent
{
    [Authored] public float[] All_Random_Times = [7.7f, 9.1f, 10.3f];
    [Authored] public string[] All_Random_ACTIONS = [];

    Animator? m_animator;
    bool m_iswait = true;
    float m_waittime;
    float m_waittotaltime = 1;

    public void Stop() => m_iswait = true;

    public void ReOnceBegin()
    {
        m_animator?.Enabled = true;
        m_waittime = 0;
        // When OnUpdate calls this method, the new time applies after the action, since no waiting
        // time is counted while it plays.
        if (All_Random_Times.Length > 0) m_waittotaltime = Pick(All_Random_Times);
        if (All_Random_ACTIONS.Length > 0) m_animator?.Play(Pick(All_Random_ACTIONS));
    }

    protected override void onCreated()
    {
        m_animator = Node.Get<Animator>();
        m_animator?.Enabled = false;
        if (All_Random_Times.Length > 0) m_waittotaltime = Pick(All_Random_Times);
    }

    protected override void OnUpdate()
    {
        if (m_animator?.States is null) return;
        if (!m_iswait)
        {
            if (m_animator.Current.NormalizedTime >= 1) m_iswait = true;
            return;
        }
        m_waittime += World.Clock.Delta;
        if (m_waittime < m_waittotaltime) return;
        m_iswait = false;
        ReOnceBegin();
    }

    T Pick<T>(T[] all) => all[World.Random.Next(all.Length)];
}
