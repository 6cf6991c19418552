namespace Client;

/// <summary>Folds and unfolds the background of a window.</summary>
public sealed class PopWndAppearTween : WoxComponent
{
    const float Step = 0.0666f;
    const float Folded = 0.1f;

    float MOVE_TIME = 0.2f;
    float m_movetime;
    bool m_isplaying;
    bool m_isreverse;
    Action? m_finishAction;

    public void PlayForwad(float time, Action? action) => Play(time, action, isReverse: false);

    public void PlayReverse(float time, Action? action) => Play(time, action, isReverse: true);

    /// <summary>Ends the animation immediately. The background has its full height before the action runs.</summary>
    public void StopAction()
    {
        m_isplaying = false;
        Node.LocalScale = Vector3.One;
        var action = m_finishAction;
        m_finishAction = null;
        action?.Invoke();
    }

    void Play(float time, Action? action, bool isReverse)
    {
        (MOVE_TIME, m_finishAction, m_isreverse, m_isplaying, m_movetime) = (time, action, isReverse, true, 0);
        Node.LocalScale = new Vector3(1, isReverse ? 1 : Folded, 1);
    }

    protected override void OnUpdate()
    {
        if (!m_isplaying) return;
        m_movetime += Step;
        if (MOVE_TIME < m_movetime)
        {
            StopAction();
            return;
        }
        var part = m_movetime / MOVE_TIME;
        Node.LocalScale = new Vector3(1, float.Lerp(Folded, 1, m_isreverse ? 1 - part : part), 1);
    }
}
