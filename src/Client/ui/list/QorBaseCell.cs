namespace Client;

/// <summary>
/// The base class for the cells of a list. Lists can reuse cells: when the list scrolls, a cell that has left the view shows another item.
/// </summary>
public class QorBaseCell : BaseComponent
{
    const float HiddenAlpha = 1 / 255f, FadeTime = 0.25f;

    /// <summary>The index of the item that the cell shows.</summary>
    public int index;
    public bool hadremovedata;

    Node? appearingRow;
    Action? onAppeared;

    public virtual void OnCellClick() { }

    /// <summary>Called when the list has positioned the cell for the first time.</summary>
    /// <param name="showindex">The position of the cell among the visible ones (counted from 1).</param>
    public virtual void OnCellPosFinish(int showindex) { }

    /// <summary>
    /// Called when the cell has moved, if the list's <see cref="QorGridList.IsCellSelfChangePos"/> is set. Overridden by cells whose look depends on
    /// their position.
    /// </summary>
    public virtual void OnCellPosNeedSelfChange(float contentpos) { }

    [ForScripts] public virtual void RemoveData() => hadremovedata = true;

    public virtual void SetData(object data) { }

    /// <summary>Called by windows to update the cell while it keeps showing the same item.</summary>
    public virtual void UpdateData(object data) { }

    public virtual object? GetData() => null;

    /// <summary>
    /// Returns the ID by which the list finds the cell: the ID of the displayed hero or item, or the number itself if the cell shows a number.
    /// </summary>
    public virtual object? GetDataId() => GetData() switch
    {
        BaseData creature => creature.getValueInt64(ATTR_ID),
        ItemVo item => item.getValueInt64(ItemAttrKey.ITEM_ATTR_ID),
        int id => id,
        _ => null,
    };

    public virtual int GetContentWidth() => 0;

    public virtual int GetContentHeight() => 0;

    /// <summary>Called while the list scrolls, but only in lists whose items are grouped under title cells.</summary>
    public virtual void OverrideUpdateCellInView(bool force) { }

    /// <summary>Fades a row in after a delay, so that rows appear one after the other.</summary>
    /// <param name="finished">Called when the row is visible, even if the fade was skipped.</param>
    protected void FadeIn(UIWidget row, float delay, Action? finished = null)
    {
        row.Alpha = HiddenAlpha;
        ScheduleAppearance(row.Node, delay, () => UIUtils.addAlphaTween(row.Node, 0, 0, FadeTime, HiddenAlpha, 1, true, TweenMethod.Linear, TweenStyle.Once).SetFinished(FinishAppearing), finished);
    }

    /// <summary>
    /// Shows a row after a delay, and then runs the given animation. The row cannot be clicked during the delay. Callers use a longer delay for each
    /// further row, so that the rows appear one after the other.
    /// </summary>
    protected void ShowAfterDelay(Node row, float delay, Action move)
    {
        row.Active = false;
        ScheduleAppearance(row, delay, FinishAppearing, move);
    }

    void ScheduleAppearance(Node row, float delay, Action appear, Action? finished)
    {
        StopDelayCall();
        (appearingRow, onAppeared) = (row, finished);
        DelayCall(delay, appear);
    }

    /// <summary>Shows the row completely, even if it was still waiting or fading in, and runs its finish action.</summary>
    protected void FinishAppearing()
    {
        if (appearingRow is null) return;
        StopDelayCall();
        appearingRow.Get<UITweenAlpha>()?.Stop();
        appearingRow.Get<UIWidget>()?.Alpha = 1;
        appearingRow.Active = true;
        appearingRow = null;
        CallOnce(ref onAppeared);
    }

    /// <summary>
    /// Ends the row's fade-in when the row is hidden, for example because a window covers it. Otherwise, the row would fade in again when the window
    /// closes.
    /// </summary>
    protected override void onDisabled() => FinishAppearing();
}

/// <summary>The base class of items whose size is known before a cell shows them. It is used in lists whose cells have different sizes.</summary>
public class QorBaseCellData
{
    public virtual int GetContentWidth() => 0;

    public virtual int GetContentHeight() => 0;
}
