namespace Client;

/// <summary>A board in the game Tumble. Each type of board has a different effect on the player.</summary>
[Template("MiniGame/FallManBoard")]
public abstract partial class FallManBaseBoard : WoxComponent
{
    [Node("bgsp")] BoxCollider m_collider;

    protected FallManWnd m_manager { get; private set; } = null!;
    int m_type;
    bool m_isdisappear;

    public virtual void SetData(int type)
    {
        (m_type, m_isdisappear) = (type, false);
        Init();
    }

    public virtual BoxCollider GetBoxCollider() => m_collider;
    public virtual void Init() { }

    /// <summary>Called when the player has landed on the board.</summary>
    public virtual void OnTriggerEngerPlayer() { }

    /// <summary>Called repeatedly while the player stays on the board.</summary>
    public virtual void OnTriggerStayPlayer() { }

    public void SetManger(FallManWnd manager) => m_manager = manager;
    public bool GetIsShow() => !m_isdisappear;
    public int GetBoardType() => m_type;

    public void SetDisAppear()
    {
        m_isdisappear = true;
        Node.Active = false;
    }
}

[Template("MiniGame/FallManBoard")]
public sealed class FallManNormalBoard : FallManBaseBoard;

/// <summary>A board that disappears a moment after the player has landed on it.</summary>
[Template("MiniGame/FallManBoard")]
public sealed class FallManCanDisBoard : FallManBaseBoard
{
    bool m_iscounttime;
    float m_counttime;

    public override void SetData(int type)
    {
        base.SetData(type);
        (m_iscounttime, m_counttime) = (false, 0);
    }

    public override void OnTriggerEngerPlayer() => (m_iscounttime, m_counttime) = (true, 0);

    protected override void OnUpdate()
    {
        if (!m_iscounttime) return;
        m_counttime += World.Clock.Delta;
        if (m_counttime < m_manager.GetBoardDisTime()) return;
        m_iscounttime = false;
        SetDisAppear();
    }
}

/// <summary>A board that carries the player to the side.</summary>
[Template("MiniGame/FallManBoard")]
public sealed class FallManCanTurnBoard : FallManBaseBoard
{
    Vector3 m_turnSpeed;

    public override void Init() => m_turnSpeed = new Vector3(m_manager.GetBoardTurnSpeed(), 0, 0);
    public override void OnTriggerStayPlayer() => m_manager.DoChangePlayerPos(m_turnSpeed);
}

[Template("MiniGame/FallManBoard")]
public sealed class FallManCanHurtBoard : FallManBaseBoard
{
    public override void OnTriggerEngerPlayer() => m_manager.DoChangePlayerLife(1);
}

/// <summary>A springboard, which launches the player into the air.</summary>
[Template("MiniGame/FallManBoard")]
public sealed class FallManCanJumpBoard : FallManBaseBoard
{
    const float m_totaltime = 0.4f, HalfDuration = m_totaltime / 2, Min = 0.5f;

    bool m_isbounding;
    float m_boundingtime;

    public override void OnTriggerEngerPlayer()
    {
        m_manager.DoChangePlayerJump();
        (m_isbounding, m_boundingtime) = (true, 0);
    }

    protected override void OnUpdate()
    {
        if (!m_isbounding) return;
        m_boundingtime += World.Clock.Delta;
        m_isbounding = m_boundingtime < m_totaltime;
        GetBoxCollider().Node.LocalScale = new Vector3(1, m_isbounding ? Height(m_boundingtime) : 1, 1);
    }

    static float Height(float time) =>
        time < HalfDuration ? EaseFuntion.QuadEaseOut(time, 1, Min - 1, HalfDuration) : EaseFuntion.QuadEaseIn(time - HalfDuration, Min, 1 - Min, HalfDuration);
}
