namespace Client;

/// <summary>Folds and unfolds a window's background when the window closes and opens.</summary>
public sealed class PopWndAppearTween : StepTween
{
    const float StartHeightScale = 0.1f;

    float MOVE_TIME = 0.2f;
    bool m_isreverse;
    Action? m_finishAction;

    public void PlayForwad(float time, Action? action) => Play(time, action, isReverse: false);

    public void PlayReverse(float time, Action? action) => Play(time, action, isReverse: true);

    /// <summary>Ends the animation immediately. Gives the background its full height before running the end action.</summary>
    public void StopAction()
    {
        m_isplaying = false;
        Node.LocalScale = Vector3.One;
        CallOnce(ref m_finishAction);
    }

    void Play(float time, Action? action, bool isReverse)
    {
        MOVE_TIME = time;
        m_finishAction = action;
        m_isreverse = isReverse;
        Begin();
        Node.LocalScale = new Vector3(1, isReverse ? 1 : StartHeightScale, 1);
    }

    protected override void Advance()
    {
        if (MOVE_TIME < m_movetime)
        {
            StopAction();
            return;
        }
        var progress = m_movetime / MOVE_TIME;
        Node.LocalScale = new Vector3(1, float.Lerp(StartHeightScale, 1, m_isreverse ? 1 - progress : progress), 1);
    }
}
