namespace Client;

/// <summary>
/// A temporary movement in addition to a model's animation. When it ends, the model returns to its original position, and this component destroys
/// itself. Callers start it with the subclass's <c>startAction</c>. They can call this method before the component has been initialized.
/// </summary>
public abstract class BaseSpecialAnim : WoxComponent
{
    public enum STATU
    {
        NULL = 0,
        MOVE = 1,
        BACK = 2,
    }

    Vector3 m_backLocal;
    Quaternion m_backEuler;
    Action? m_finCall;
    bool isInit;
    bool isDataInit;

    protected Animator? m_animator { get; private set; }
    protected ActionController? m_controller { get; private set; }
    protected Node m_transform { get; private set; } = null!;
    protected Vector3 m_startPos { get; private set; }
    /// <summary>The target position, at the height at which the movement started.</summary>
    protected Vector3 m_endPos { get; private set; }

    public STATU Statu { get; private set; }

    public virtual void ActorEventUpdate(float normalizedTime) { }

    /// <param name="selfStop">Whether the movement has reached its end. The callback is only called in this case.</param>
    public virtual void stopAction(bool selfStop)
    {
        (m_transform.LocalPosition, m_transform.LocalRotation) = (m_backLocal, m_backEuler);
        Statu = STATU.NULL;
        Destroy();
        var callback = selfStop ? m_finCall : null;
        m_finCall = null;
        callback?.Invoke();
    }

    protected void Start(Vector3 wantPos, Action? FinCall)
    {
        m_endPos = wantPos;
        m_finCall = FinCall;
        isDataInit = true;
        if (isInit) Begin();
    }

    protected abstract Node FindMovedNode();

    protected virtual void OnBegin() { }

    protected override void onCreated()
    {
        m_transform = FindMovedNode();
        (m_backLocal, m_backEuler) = (m_transform.LocalPosition, m_transform.LocalRotation);
        m_animator = Node.Get<Animator>();
        m_controller = Node.GetInParents<ActionController>();
        if (m_controller is null)
        {
            m_controller = (Node.Parent ?? Node).Add<ActionController>();
            m_controller.init(m_animator);
        }
        isInit = true;
        if (isDataInit) Begin();
    }

    void Begin()
    {
        Statu = STATU.MOVE;
        m_startPos = m_transform.Position;
        m_endPos = m_endPos with { Y = m_startPos.Y };
        OnBegin();
    }
}
