namespace Client;

// Chooses neighbouring beads with one touch: press, drag over beads that connect, release. While the touch is far away from the row, no beads are
// chosen.
public sealed partial class BattleCommandUnitSetWnd
{
    const int UNIT_CELL_UNDO_DIS = 320, CancelHintDistance = 110;
    const int UN_CHOOSE_UNIT_INDEX = -1;
    /// <summary>If the board opens within this number of frames after a dialogue, it ignores taps for a moment.</summary>
    const int AfterDialogueFrames = 4 * Clock.FramesPerSecond;
    const float TapIgnoreSeconds = 1;
    /// <summary>
    /// If the player holds beads for this number of frames, a hint explains how to cancel. The player may only want to read the skill's description,
    /// and not to use the beads.
    /// </summary>
    const int CancelHintDelayFrames = 2 * Clock.FramesPerSecond / 3;
    const string AddSound = "ui_down.mp3", UseSound = "ui_remove.mp3";

    [Node("RightBottom/unitpos/calloff")] Node m_calloff;
    [Node("RightBottom/unitpos/calloff/wordsLb")] UILabel callOffLb;

    int m_presschooseindex = UN_CHOOSE_UNIT_INDEX, m_leftindex = UN_CHOOSE_UNIT_INDEX, m_rightindex = UN_CHOOSE_UNIT_INDEX;
    int m_hoveroutpresschooseindex = UN_CHOOSE_UNIT_INDEX;
    int m_fixguideLeftIndex, m_fixguideRightIndex;
    bool m_ispressing, m_ischoosing, m_ishoverout;
    bool isDragExplained;
    /// <summary>
    /// Whether the player has selected exactly the beads that the tutorial asks for. False if the player only tapped one of these beads and the game
    /// selected the rest.
    /// </summary>
    bool isTutorialSelection;
    Node? m_lasthoveredGo;
    /// <summary>The bead where the selection began. Other fingers on a touchscreen do not change the selection.</summary>
    BattleCommandUnitSetCell? heldCell;
    bool isOpen;
    long heldSince;

    public int GetUnitSetCellIndex(BattleCommandUnitSetCell cell) => m_unitcells.IndexOf(cell);
    public bool GetIsHadChoose() => m_presschooseindex != UN_CHOOSE_UNIT_INDEX;
    public bool GetIsHadChoose(BattleCommandUnitSetCell cell) => GetIsHadChoose() && IsInSelection(GetUnitSetCellIndex(cell));
    public bool GetIsHaveChoosed() => m_leftindex != UN_CHOOSE_UNIT_INDEX && m_rightindex != UN_CHOOSE_UNIT_INDEX;
    public bool GetIsCanChooseIndex(int index) => m_selfteaminfo.CheckUnitCanConnectToTheArea(m_leftindex, m_rightindex, index);
    public bool GetIsCanChooseCell(BattleCommandUnitSetCell cell) => Battle.GetIsCanChooseUnit && (!GetIsHadChoose() || GetIsCanChooseIndex(GetUnitSetCellIndex(cell)));

    bool IsInSelection(int index) => index >= m_leftindex && index <= m_rightindex;

    /// <summary>
    /// Whether the tutorial allows the player to use these beads. If the beads that the tutorial asks for cannot be used any more, all others are
    /// allowed.
    /// </summary>
    bool CheckAndCastIsInFixArea(int fromindex, int toindex)
    {
        if (!GuideManager.Instance.GetIsInFixUnitGuide() || !IsTutorialSelectionUsable) return true;
        return !GuideTarget.IsTeamBusy && IsTutorialSelection(fromindex, toindex);
    }

    bool IsTutorialSelection(int first, int last) => (first, last) == (m_fixguideLeftIndex, m_fixguideRightIndex);

    bool IsTutorialSelectionUsable => IsUsable(m_fixguideLeftIndex, m_fixguideRightIndex);

    bool IsUsable(int first, int last) =>
        last < m_unitcells.Count && m_selfteaminfo.GetChooseIndexState(first, last) == BattleDefine.BATTLE_ACTION_UNIT_USE_RESULT_NORMAL;

    /// <summary>
    /// Returns the centre and the size of the beads that the tutorial points at, in the interface's world coordinates. Indexes start at 1. If the
    /// requested beads cannot be used now, the tutorial points at the same number of other beads, which the player must then use. Null if there are
    /// no such beads.
    /// </summary>
    public List<float>? getBattleUnitWidget(int fromindex, int toindex)
    {
        toindex = Math.Min(toindex, m_unitcells.Count);
        if (fromindex < 1 || fromindex > m_unitcells.Count || toindex < fromindex) return null;
        if (!GuideTarget.IsTeamBusy && !IsUsable(fromindex - 1, toindex - 1))
        {
            var (others, length) = (Enumerable.Range(1, m_unitcells.Count), toindex - fromindex);
            fromindex = others.FirstOrDefault(first => IsUsable(first - 1, first - 1 + length));
            if (fromindex == 0) return null;
            toindex = fromindex + length;
        }
        (m_fixguideLeftIndex, m_fixguideRightIndex) = (fromindex - 1, toindex - 1);
        var (first, last) = (m_unitcells[fromindex - 1].GetUnitWidget(), m_unitcells[toindex - 1].GetUnitWidget());
        var middle = (CenterOf(first) + CenterOf(last)) / 2;
        return [middle.X, middle.Y, first.Width * (toindex - fromindex + 1), first.Height];
    }

    static Vector3 CenterOf(UIWidget widget) =>
        widget.Node.ToWorld(new Vector3((widget.Area.Left + widget.Area.Right) / 2, (widget.Area.Bottom + widget.Area.Top) / 2, 0));

    void onPressOnSetCell(BattleCommandUnitSetCell cell, bool ispressed)
    {
        UICenterManager.Instance.EndAutoPlay();
        if (ispressed) Press(cell);
        else if (cell == heldCell) Release();
    }

    /// <summary>
    /// Ignores taps for a moment if the board appears soon after a dialogue. Such taps were meant for the dialogue, and would choose beads or end
    /// automatic play.
    /// </summary>
    void OnOpened()
    {
        isOpen = true;
        if (DoubleTapGuard.LastChangeFrame is >= 0 and var talked && World.Clock.Frame - talked < AfterDialogueFrames)
            DoubleTapGuard.OnVanished(TapIgnoreSeconds);
    }

    void Press(BattleCommandUnitSetCell cell)
    {
        if (m_ischoosing || m_isunitactionremoving || m_isunitactionreset || !Battle.GetIsCanChooseUnit) return;
        if (GetUnitSetCellIndex(cell) is not (>= 0 and var index)) return;
        m_draghint.Hide();
        m_ispressing = m_ischoosing = true;
        m_ishoverout = false;
        heldCell = cell;
        m_presschooseindex = m_leftindex = m_rightindex = index;
        m_lasthoveredGo = cell.Node;
        heldSince = World.Clock.Frame;
        OnChooseIndexChange();
        OnAddChoosed();
    }

    void Release()
    {
        if (!m_ispressing) return;
        m_ispressing = m_calloff.Active = false;
        if (m_ishoverout || World.Ui.Touch.WasClickCanceled) UnDoChoose();
        if (!m_ischoosing) return;
        isTutorialSelection = GuideManager.Instance.GetIsInFixUnitGuide() && IsTutorialSelection(m_leftindex, m_rightindex);
        if (isDragExplained && IsTapInsteadOfDrag) (m_leftindex, m_rightindex) = (m_fixguideLeftIndex, m_fixguideRightIndex);
        if (CheckAndCastIsInFixArea(m_leftindex, m_rightindex))
        {
            UpdateDragHint();
            m_selfteaminfo.OnUIChooseUnit(m_leftindex, m_rightindex, false);
            SoundManager.Instance.playUIEffectSound(UseSound);
            return;
        }
        var isTap = IsTapInsteadOfDrag;
        isDragExplained |= isTap;
        UnDoChoose();
        Notify(isTap ? "BATTLE_UNIT_DRAG_TIP_STR" : "BATTLE_UNIT_CHOOSE_NOT_IN_GUIDE_TIP_STR");
    }

    /// <summary>
    /// Whether the player has tapped a single bead although the tutorial asks for a drag over several. After the first such tap, a message explains
    /// the drag. After the second one, the game chooses all of these beads, so that the player does not get stuck.
    /// </summary>
    bool IsTapInsteadOfDrag => GuideManager.Instance.GetIsInFixUnitGuide() && !GuideTarget.IsTeamBusy && m_leftindex == m_rightindex
        && m_leftindex >= m_fixguideLeftIndex && m_rightindex <= m_fixguideRightIndex && m_fixguideRightIndex > m_fixguideLeftIndex;

    void onDragOnSetCell(Vector2 delta)
    {
        if (!m_ispressing) return;
        if (World.Ui.Touch.Under is { } hovered && hovered != m_lasthoveredGo)
        {
            m_lasthoveredGo = hovered;
            if (hovered.GetInParents<BattleCommandUnitSetCell>() is { } cell) OnHoverOnCell(cell);
        }
        if (GetIsTouchMoveOut()) OnHoverOut();
        UpdateCancelHint();
    }

    /// <summary>Shows how to cancel the selection: the player slides the finger away from the row of beads before lifting the finger.</summary>
    void UpdateCancelHint()
    {
        if (!m_ispressing) return;
        m_calloff.Active = IsTouchBeyond(CancelHintDistance) || World.Clock.Frame - heldSince >= CancelHintDelayFrames && !GuideManager.Instance.GetIsInFixUnitGuide();
        callOffLb.Text = Text(m_ishoverout ? "BATTLE_CALL_OFF_STR" : "BATTLE_CALL_OFF_WAY_STR");
        callOffLb.Color = m_ishoverout ? ColorDefine.NORMAL_GREEN : ColorDefine.NORMAL_WHITE;
    }

    void OnHoverOnCell(BattleCommandUnitSetCell cell)
    {
        var index = GetUnitSetCellIndex(cell);
        if (index < 0) return;
        if (m_ishoverout) OnReHoverIn(index);
        if (!GetIsHadChoose()) return;
        if (!IsInSelection(index))
        {
            if (!GetIsCanChooseIndex(index)) return;
            Widen(index);
            return;
        }
        // The finger has moved back towards the bead that was pressed first. Deselects the beads that the finger has left.
        if (index <= m_presschooseindex) m_leftindex = index;
        if (index >= m_presschooseindex) m_rightindex = index;
        OnChooseIndexChange();
    }

    void Widen(int index)
    {
        if (index > m_rightindex) m_rightindex = index;
        else m_leftindex = Math.Min(m_leftindex, index);
        OnChooseIndexChange();
        OnAddChoosed();
    }

    bool GetIsTouchMoveOut() => !GetIsHadChoose() || IsTouchBeyond(UNIT_CELL_UNDO_DIS);

    bool IsTouchBeyond(int distance)
    {
        var touch = m_unitpos.ToLocal(new Vector3(World.Ui.Touch.Position, 0));
        return m_unitcells.TrueForAll(cell => Vector3.Distance(cell.Node.LocalPosition, touch) >= distance);
    }

    void OnHoverOut()
    {
        if (m_ishoverout || !GetIsHadChoose()) return;
        (m_ishoverout, m_hoveroutpresschooseindex) = (true, m_presschooseindex);
        SetPressInFinish();
    }

    void OnReHoverIn(int index)
    {
        if (!m_selfteaminfo.CheckUnitCanConnectToTheArea(m_hoveroutpresschooseindex, m_hoveroutpresschooseindex, index)) return;
        m_ishoverout = false;
        m_presschooseindex = m_leftindex = m_rightindex = m_hoveroutpresschooseindex;
        Widen(index);
    }

    void OnChooseIndexChange()
    {
        UpdateUnitSetCellState();
        m_linkTip.SetData(m_leftindex, m_rightindex);
    }

    static void OnAddChoosed() => SoundManager.Instance.playUIEffectSound(AddSound);

    void SetChooseFinish()
    {
        m_ispressing = m_ischoosing = m_ishoverout = m_calloff.Active = false;
        m_lasthoveredGo = null;
        SetPressInFinish();
    }

    void SetPressInFinish()
    {
        m_presschooseindex = m_leftindex = m_rightindex = UN_CHOOSE_UNIT_INDEX;
        OnChooseIndexChange();
        m_unitcells.ForEach(static cell => cell.UpdateUnitSetAfterFinChooseUnit());
    }
}
