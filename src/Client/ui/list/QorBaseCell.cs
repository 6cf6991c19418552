namespace Client;

/// <summary>The base of the cells that a list shows. A list gives the same cell another item as it scrolls.</summary>
public class QorBaseCell : BaseComponent
{
    /// <summary>Which item the cell shows.</summary>
    public int index;
    public bool hadremovedata;

    /// <summary>The list starts at this cell.</summary>
    public virtual void OnCellClick() { }

    /// <summary>The cell has its first place.</summary>
    /// <param name="showindex">Its number among the visible cells, from 1.</param>
    public virtual void OnCellPosFinish(int showindex) { }

    /// <summary>The cell has moved, in lists whose cells change with their place.</summary>
    public virtual void OnCellPosNeedSelfChange(float contentpos) { }

    public virtual void RemoveData() => hadremovedata = true;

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
}

/// <summary>The base of items that know their own size, before any cell shows them.</summary>
public class QorBaseCellData
{
    public virtual int GetContentWidth() => 0;

    public virtual int GetContentHeight() => 0;
}
