namespace Client;

/// <summary>The base of the cells that a list shows. A list gives the same cell another item as it scrolls.</summary>
public class QorBaseCell : BaseComponent
{
    const float Hidden = 1 / 255f, FadeTime = 0.25f;

    /// <summary>Which item the cell shows.</summary>
    public int index;
    public bool hadremovedata;

    Node? comingIn;
    Action? whenIn;

    /// <summary>The list starts at this cell.</summary>
    public virtual void OnCellClick() { }

    /// <summary>The cell has its first place.</summary>
    /// <param name="showindex">Its number among the visible cells, from 1.</param>
    public virtual void OnCellPosFinish(int showindex) { }

    /// <summary>The cell has moved, in lists whose cells change with their place.</summary>
    public virtual void OnCellPosNeedSelfChange(float contentpos) { }

    [ForScripts] public virtual void RemoveData() => hadremovedata = true;

    /// <summary>The cell shows this item from now on.</summary>
    public virtual void SetData(object data) { }

    /// <summary>For windows that refresh a cell in place.</summary>
    public virtual void UpdateData(object data) { }

    public virtual object? GetData() => null;

    public virtual object? GetDataId() => null;

    public virtual int GetContentWidth() => 0;

    public virtual int GetContentHeight() => 0;

    /// <summary>What is in view of a list with title cells has changed.</summary>
    public virtual void OverrideUpdateCellInView(bool force) { }

    /// <summary>Rows come in one after the other.</summary>
    /// <param name="finished">Follows when the row is there, also when it had no time to come in.</param>
    protected void FadeIn(UIWidget row, float delay, Action? finished = null)
    {
        row.Alpha = Hidden;
        Await(row.Node, delay, () => UIUtils.addAlphaTween(row.Node, 0, 0, FadeTime, Hidden, 1, true, TweenMethod.Linear, TweenStyle.Once).SetFinished(StandStill), finished);
    }

    /// <summary>Rows come in one after the other, with a movement of their own. Nobody can touch them before.</summary>
    protected void ComeIn(Node row, float delay, Action move)
    {
        row.Active = false;
        Await(row, delay, StandStill, move);
    }

    void Await(Node row, float delay, Action appear, Action? finished)
    {
        StopDelayCall();
        (comingIn, whenIn) = (row, finished);
        DelayCall(delay, appear);
    }

    /// <summary>The row is there, whether it was still coming in or not.</summary>
    protected void StandStill()
    {
        if (comingIn is null) return;
        StopDelayCall();
        comingIn.Get<UITweenAlpha>()?.Stop();
        comingIn.Get<UIWidget>()?.Alpha = 1;
        comingIn.Active = true;
        comingIn = null;
        var then = whenIn;
        whenIn = null;
        then?.Invoke();
    }

    /// <summary>What a window covers does not go on coming in afterwards.</summary>
    protected override void onDisabled()
    {
        StandStill();
        base.onDisabled();
    }
}

/// <summary>The base of items that know their own size, before any cell shows them.</summary>
public class QorBaseCellData
{
    public virtual int GetContentWidth() => 0;

    public virtual int GetContentHeight() => 0;
}
