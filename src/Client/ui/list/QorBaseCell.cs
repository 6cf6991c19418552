namespace Client;

/// <summary>The base of the cells that a list shows.</summary>
public abstract class QorBaseCell : BaseComponent
{
    /// <summary>The item that the cell shows. Lists give the same cell another one as they scroll.</summary>
    public virtual void SetData(object data) { }

    public virtual object? GetData() => null;

    public virtual object? GetDataId() => null;
}
