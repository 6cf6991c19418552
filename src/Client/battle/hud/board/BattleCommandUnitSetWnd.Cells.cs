namespace Client;

// The row of beads, and its animations when the team's beads change. The animations advance by a fixed time in each frame, however long the frame
// takes.
public sealed partial class BattleCommandUnitSetWnd
{
    const int UNIT_REMOVE_EFFECT = 0, UNIT_WAIT_UNIT_REMOVE = 1;
    const int UNIT_RESET_TO_FOCUS = 0, UNIT_RESET_TO_END = 1;
    const float m_uniteffectdurationtime = 0.6f, m_unitmovedurationtime = 0.3f;
    const float m_unitresetfocusstaydurationtime = 0.7f, m_unitresetfocusdurationtime = 0.5f;
    const float StepSeconds = 0.0666f;
    /// <summary>At the start of a battle, the beads slide in from the left.</summary>
    const int SlideInDistance = 100;

    readonly List<BattleCommandUnitSetCell> m_unitcells = [];
    readonly List<BattleCommandUnitSetCell> m_removecells = [];
    readonly List<BattleActionUnit> m_removeUnitDatas = [], m_addUnitDatas = [], m_neworderunits = [];
    readonly List<BattleActionUnitReNew> m_renewUnitDatas = [];

    CellPool<BattleCommandUnitSetCell> pool = null!;
    bool m_isunitaction, m_isunitactionremoving, m_isunitactionreset;
    int m_unitactionindex = -1;
    float m_unitactiondurationtime;

    /// <summary>Returns the position of a bead. The first bead is at the right end.</summary>
    public static Vector3 GetUnitCellPos(int index) => new(-UNIT_CELL_WIDTH * index, 0, 0);

    public int GetLocalIndex(int index) => index >= 0 && index < m_unitcells.Count ? m_unitcells[index].GetLocalIndex() : 0;

    public bool GetUnitIsRemoveAndCreateActionFin() => !m_isunitaction && !m_isunitactionreset;

    void Bind(BattleCommandUnitSetCell cell)
    {
        cell.p_onPressFunc = onPressOnSetCell;
        cell.p_onDragFunc = delta =>
        {
            if (cell == heldCell) onDragOnSetCell(delta);
        };
        cell.p_GetIsCanChoose = GetIsCanChooseCell;
        cell.p_GetIsHadChoose = GetIsHadChoose;
    }

    BattleCommandUnitSetCell CellFor(BattleActionUnit unit, Vector3 position)
    {
        var cell = pool.Take();
        cell.Node.LocalPosition = position;
        cell.SetData(unit);
        return cell;
    }

    void Recycle(List<BattleCommandUnitSetCell> cells)
    {
        cells.ForEach(static cell => cell.Node.Get<UITweenPosition>()?.Stop());
        pool.ReturnAll(cells);
    }

    void initUnitCells()
    {
        if (Battle.GetIsHadActionCommandBattle)
        {
            m_resetBtn.Active = false;
            return;
        }
        OnUnitAllActionEnd();
        ClearPendingChanges();
        ShowRow();
        GuideManager.Instance.HideCurGuideShow();
        for (var i = 0; i < m_unitcells.Count; i++)
        {
            var tween = Slide(m_unitcells[i], GetUnitCellPos(i) - new Vector3(SlideInDistance, 0, 0), GetUnitCellPos(i));
            if (i == m_unitcells.Count - 1) tween.SetFinished(static () => GuideManager.Instance.ShowCurGuideShow(true));
        }
    }

    void ClearPendingChanges()
    {
        m_removeUnitDatas.Clear();
        m_addUnitDatas.Clear();
        m_renewUnitDatas.Clear();
        m_neworderunits.Clear();
        Recycle(m_removecells);
    }

    void ShowRow()
    {
        Recycle(m_unitcells);
        foreach (var (i, unit) in m_selfteaminfo.GetAllActionUnits().Index()) m_unitcells.Add(CellFor(unit, GetUnitCellPos(i)));
    }

    static UITweenPosition Slide(BattleCommandUnitSetCell cell, Vector3 from, Vector3 to)
    {
        var tween = UIUtils.addpositionTween(cell.Node, 0, 0, TweenMethod.Linear, m_unitmovedurationtime, from, to, ignoreTimeScale: false);
        tween.SetFinished(null);
        return tween;
    }

    void SlideTo(BattleCommandUnitSetCell cell, Vector3 position) => Slide(cell, cell.Node.LocalPosition, position);

    void SlideAllToPositions()
    {
        for (var i = 0; i < m_unitcells.Count; i++) SlideTo(m_unitcells[i], GetUnitCellPos(i));
    }

    /// <summary>The tutorials receive this name when beads are joined, so that the lesson about them can start.</summary>
    const string JoinedBeadsTrigger = "sparkle";

    bool couldMix;

    void CheckAndShowReset()
    {
        var canMix = m_resetBtn.Active = m_selfteaminfo.GetIsCanRestUnits();
        if (canMix && !couldMix) GuideManager.Instance.OnAppeared(m_resetBtn.Name);
        couldMix = canMix;
        // Does not start the lesson about joined beads if the team fights automatically. The player does not choose beads then, and the lesson would
        // interrupt the fight.
        if (!Battle.GetIsNeedAutoChooseAction && m_unitcells.Exists(static cell => cell.GetData().GetIsBreakSchemeState))
            GuideManager.Instance.OnAppeared(JoinedBeadsTrigger);
    }

    void UpdateUnitActions()
    {
        if (GetUnitIsRemoveAndCreateActionFin()) return;
        m_unitactiondurationtime += StepSeconds;
        if (m_isunitaction)
        {
            if (m_unitactiondurationtime <= m_uniteffectdurationtime) return;
            if (m_unitactionindex == UNIT_REMOVE_EFFECT) _showRemoveEffectEnd();
            else EndMove();
        }
        else if (m_unitactionindex == UNIT_RESET_TO_FOCUS)
        {
            if (m_unitactiondurationtime > m_unitresetfocusstaydurationtime) _showResetFocusEnd();
        }
        else if (m_unitactiondurationtime > m_unitresetfocusdurationtime) EndMove();
    }

    void Begin(int phase) => (m_unitactionindex, m_unitactiondurationtime) = (phase, 0);

    void OnUnitAllActionEnd()
    {
        m_isunitaction = m_isunitactionremoving = m_isunitactionreset = false;
        m_unitactionindex = -1;
        CheckAndShowReset();
    }

    /// <summary>Ends the row's animation. Rebuilds the row if the team's beads have changed in the meantime, after a death or a reset.</summary>
    void EndMove()
    {
        OnUnitAllActionEnd();
        if (!m_unitcells.Select(static cell => cell.GetData()).SequenceEqual(m_selfteaminfo.GetAllActionUnits())) ShowRow();
        GuideManager.Instance.ShowCurGuideShow(true);
    }

    public void onUseActionUnits(List<BattleActionUnit> removeunits, List<BattleActionUnit> addunits, List<BattleActionUnitReNew> renewunits)
    {
        if (Battle.GetIsHadActionCommandBattle) return;
        // Ends the animation in which all beads gather in the middle of the row. Automatic play does not wait for this animation, so the row could
        // otherwise stay empty while the battle continues.
        if (m_isunitactionreset && m_unitactionindex == UNIT_RESET_TO_FOCUS) _showResetFocusEnd();
        GuideManager.Instance.HideCurGuideShow();
        Recycle(m_removecells);
        removeunits.ForEach(Remove);
        RemoveOutdatedCells();
        SetChooseFinish();
        m_isunitaction = m_isunitactionremoving = true;
        m_isunitactionreset = false;
        m_addUnitDatas.AddRange(addunits);
        m_renewUnitDatas.AddRange(renewunits);
        m_removeUnitDatas.AddRange(removeunits);
        Begin(UNIT_REMOVE_EFFECT);
        m_removecells.ForEach(static cell => cell.PlayRemoveEffect());
    }

    void Remove(BattleActionUnit unit)
    {
        if (m_unitcells.Find(cell => cell.GetData() == unit) is { } shown)
        {
            m_unitcells.Remove(shown);
            m_removecells.Add(shown);
            return;
        }
        m_addUnitDatas.Remove(unit);
        if (m_renewUnitDatas.FindIndex(entry => entry.p_unit == unit) is >= 0 and var pending) m_renewUnitDatas.RemoveAt(pending);
    }

    /// <summary>
    /// Removes the cells of beads that the team no longer has. This is necessary because not every change of the team's beads is announced by an
    /// event.
    /// </summary>
    void RemoveOutdatedCells()
    {
        var units = m_selfteaminfo.GetAllActionUnits();
        var strangers = m_unitcells.FindAll(cell => !units.Contains(cell.GetData()));
        m_unitcells.RemoveAll(strangers.Contains);
        Recycle(strangers);
    }

    void _showRemoveEffectEnd()
    {
        foreach (var (unit, bornindex, realindex) in m_renewUnitDatas) m_unitcells.Insert(Math.Min(realindex, m_unitcells.Count), CellFor(unit, GetUnitCellPos(bornindex)));
        m_renewUnitDatas.Clear();
        m_unitcells.ForEach(static cell => cell.UpdateBreakSchemeState());
        SlideAllToPositions();
        Recycle(m_removecells);
        m_isunitactionremoving = false;
        _createUnitCells();
    }

    /// <summary>Creates the new beads beyond the end of the row, and lets them slide into the free positions.</summary>
    void _createUnitCells()
    {
        var first = m_unitcells.Count + m_removeUnitDatas.Count;
        foreach (var (i, unit) in m_addUnitDatas.Index())
        {
            var cell = CellFor(unit, GetUnitCellPos(first + i));
            m_unitcells.Add(cell);
            SlideTo(cell, GetUnitCellPos(m_unitcells.Count - 1));
        }
        var isDone = m_addUnitDatas.Count == 0;
        m_removeUnitDatas.Clear();
        m_addUnitDatas.Clear();
        if (isDone) EndMove();
        else Begin(UNIT_WAIT_UNIT_REMOVE);
    }

    void onClickReset()
    {
        if (!GetUnitIsRemoveAndCreateActionFin() || !Battle.GetIsCanChooseUnit) return;
        if (m_selfteaminfo.GetIsCanRestUnits()) m_selfteaminfo.OnResetUnits();
        CheckAndShowReset();
    }

    public void onReorderUnits(List<BattleActionUnit> newunits)
    {
        Begin(UNIT_RESET_TO_FOCUS);
        m_isunitactionreset = true;
        m_neworderunits.Clear();
        m_neworderunits.AddRange(newunits);
        foreach (var cell in m_unitcells) SlideTo(cell, Center);
    }

    Vector3 Center => GetUnitCellPos(Math.Max(0, m_unitcells.Count - 1)) / 2;

    void _showResetFocusEnd()
    {
        Begin(UNIT_RESET_TO_END);
        var middle = Center;
        Recycle(m_unitcells);
        foreach (var unit in m_neworderunits) m_unitcells.Add(CellFor(unit, middle));
        m_neworderunits.Clear();
        SlideAllToPositions();
    }

    public void OnFinChooseUnit() => m_unitcells.ForEach(static cell => cell.UpdateUnitSetAfterFinChooseUnit());
}
