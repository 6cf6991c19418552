namespace Client;

/// <summary>
/// A cell that is initialized once and filled for each item. A subclass stores the item in its own <see cref="SetData"/>, calls the base method, and
/// draws the item in <see cref="initCell"/>.
/// </summary>
public abstract class NewQorBaseCell : QorBaseCell
{
    public bool is_init;
    public bool is_havedata;

    public override void SetData(object data) => SetCellData(data);

    /// <summary>Sets up the cell's nodes. Runs once, before the cell is first filled.</summary>
    public virtual void init() { }

    public virtual void SetCellData(object data)
    {
        SetUpOnce();
        is_havedata = true;
        initCell();
    }

    protected void SetUpOnce()
    {
        if (is_init) return;
        init();
        initFixLb();
        registEvent();
        is_init = true;
    }

    protected virtual void initCell() { }

    protected virtual void registEvent() { }

    /// <summary>Sets the texts that never change.</summary>
    protected virtual void initFixLb() { }
}

public abstract class NewQorBaseCell<T> : NewQorBaseCell
{
    protected T m_data = default!;

    public override void SetData(object data)
    {
        m_data = (T)data;
        base.SetData(data);
    }

    public override object? GetData() => m_data;
}
