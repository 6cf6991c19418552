namespace Client;

/// <summary>The base of windows. An open handler adds one to the nodes of its template and hands it what it shows.</summary>
public abstract class BaseWnd : BaseComponent
{
    /// <summary>The name under which the window manager opened it.</summary>
    public string MyWndname { get; set; } = "";

    /// <summary>The back key may close the window.</summary>
    public virtual bool CanBackClose => true;

    /// <summary>Takes the arguments with which the window was opened.</summary>
    public virtual void setData(object?[]? list) { }

    /// <summary>Another request to open a window that is already there.</summary>
    public virtual void reOpenWnd(object?[]? list) => setData(list);

    /// <summary>The window closes as its close button or the back key asks.</summary>
    public virtual void CloseWnd(bool formclickcloseBtn) => PopWindowManager.Instance.hide(MyWndname, formclickcloseBtn);

    public virtual void toDestory()
    {
        StopAllRoutines();
        IsDestory = true;
        Node.Destroy();
    }
}
