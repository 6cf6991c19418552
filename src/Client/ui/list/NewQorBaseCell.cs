namespace Client;

/// <summary>
/// The base class of cells that are set up once and then show one item after another. Subclasses show the current item in <see cref="initCell"/>.
/// </summary>
public abstract class NewQorBaseCell : QorBaseCell
{
    public bool is_init;
    public bool is_havedata;

    public override void SetData(object data) => SetCellData(data);

    public virtual void SetCellData(object data)
    {
        if (!is_init)
        {
            init();
            initFixLb();
            registEvent();
            is_init = true;
        }
        is_havedata = true;
        initCell();
    }

    /// <summary>Creates the parts of the cell. Called once, before the other methods that subclasses override.</summary>
    public virtual void init() { }

    protected virtual void initCell() { }

    protected virtual void registEvent() { }

    /// <summary>Sets texts that are the same for all items. Called once.</summary>
    protected virtual void initFixLb() { }
}

/// <summary>A cell for items of one type. <see cref="m_data"/> contains the current item.</summary>
public abstract class NewQorBaseCell<T> : NewQorBaseCell
{
    protected T m_data = default!;

    public override void SetData(object data)
    {
        m_data = (T)data;
        base.SetData(data);
    }

    public override object GetData() => m_data!;
}
