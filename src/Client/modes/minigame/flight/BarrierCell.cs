namespace Client;

/// <summary>An obstacle in the game Flutter: two poles with a gap between them.</summary>
[Template("MiniGame/BarrierCell")]
public sealed class BarrierCell : NewQorBaseCell<BarrierDate>
{
    const float TOPPOS = 200, BOTTOMPOS = -100, RIGHTPOS = 710, LEFTPOS = -710, GRADEPOS = -423;

    Action<Node>? m_onColliderLeftFunc;
    Action? GradeGainFunc;
    float m_ypos;
    int yfunction;
    bool m_isgrade, m_ismove;

    /// <summary>Sets the callback for when the bird has passed the poles.</summary>
    public void RegistGradeFunc(Action gain) => GradeGainFunc = gain;

    /// <summary>Sets the callback for when the poles have left the screen.</summary>
    public void RigistDesFunc(Action<Node> leave) => m_onColliderLeftFunc = leave;

    public void StopMove() => m_ismove = false;

    protected override void initCell()
    {
        m_ypos = float.Lerp(BOTTOMPOS, TOPPOS, World.Random.NextSingle());
        yfunction = World.Random.Next(2) == 0 ? 1 : -1;
        (m_isgrade, m_ismove) = (false, true);
        Node.Active = m_data.m_isactive;
        SetPos(RIGHTPOS);
    }

    public void SetPos(float x) => Node.LocalPosition = new Vector3(x, m_ypos, 0);

    protected override void OnUpdate()
    {
        if (!m_data.m_isactive) return;
        if (m_data.m_isymove) MoveVertically();
        if (m_ismove) SetPos(Node.LocalPosition.X - World.Clock.Delta * BarrierDate.FlappyMoveSpeed);
        if (Node.LocalPosition.X < LEFTPOS) m_onColliderLeftFunc?.Invoke(Node);
        if (m_isgrade || Node.LocalPosition.X >= GRADEPOS) return;
        m_isgrade = true;
        GradeGainFunc?.Invoke();
    }

    void MoveVertically()
    {
        if (m_ypos > TOPPOS) yfunction = -1;
        else if (m_ypos < BOTTOMPOS) yfunction = 1;
        m_ypos += m_data.m_yspeed * yfunction * World.Clock.Delta;
    }
}
