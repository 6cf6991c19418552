namespace Client;

/// <summary>A lever that the player pulls up to cast the joint skill, or down to skip it.</summary>
[Template("BattleShow/BattleJointSkillChoose")]
public sealed partial class BattleJointSkillChoose : WoxComponent
{
    const int MaxDragDistance = 50;

    [Node("actionnode/tip/tipLb")] UILabel m_tipLb;
    [Node("actionnode/chooseBtn")] Node m_chooseBtn;

    Action<bool>? m_fincallFunc;
    Vector3 m_origionPos;
    float start;
    bool m_dragstart, hasMoved;

    float TouchY => m_chooseBtn.Parent!.ToLocal(new Vector3(World.Ui.Touch.Position, 0)).Y;

    public void PlayJointSkillChoose(int teamIndex, Action<bool> fincall)
    {
        UIUtils.ChangeUIAdjustByHeight(Node);
        m_fincallFunc = fincall;
        m_origionPos = m_chooseBtn.LocalPosition;
        var lever = m_chooseBtn.GetOrAdd<UIPressDragDropItem>();
        lever.OnPressCall = (_, pressed) => OnPress(pressed);
        lever.OnDragCall = _ => hasMoved = true;
        ShowTip(true);
        Node.Active = true;
    }

    /// <summary>Starts or ends a drag of the lever. A tap without a drag has no effect.</summary>
    void OnPress(bool pressed)
    {
        if (pressed)
        {
            m_dragstart = true;
            hasMoved = false;
            start = TouchY;
        }
        else if (m_dragstart)
        {
            m_dragstart = false;
            if (hasMoved) m_fincallFunc?.Invoke(start <= TouchY);
        }
    }

    protected override void OnUpdate()
    {
        if (!m_dragstart) return;
        var down = Math.Clamp(start - TouchY, -MaxDragDistance, MaxDragDistance);
        m_chooseBtn.LocalPosition = m_origionPos with { Y = m_origionPos.Y - down };
        ShowTip(down <= 0);
    }

    void ShowTip(bool isCast) => m_tipLb.Text = Text(isCast ? "BREAK_THROUGH_CAST_TIP" : "BREAK_THROUGH_QUIT_CAST_TIP");
}
