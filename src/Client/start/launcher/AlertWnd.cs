namespace Client;

/// <summary>A simple question with two buttons. Only scripts use it.</summary>
public sealed partial class AlertWnd : WoxComponent
{
    [Node] UILabel lblTitle;
    [Node] UILabel lblInfo;
    [Node] UILabel lblOk;
    [Node] UILabel lblCancel;

    Action? m_okFunc;
    Action? m_cancelFunc;

    protected override void onCreated()
    {
        lblOk.Node.Parent!.OnClick(onOk);
        lblCancel.Node.Parent!.OnClick(onCancel);
    }

    public void show(string title, string message, string strOk, string strCancel, Action? okFunc, Action? cancelFunc)
    {
        lblTitle.Text = title;
        lblInfo.Text = message;
        lblOk.Text = strOk;
        lblCancel.Text = strCancel;
        (m_okFunc, m_cancelFunc) = (okFunc, cancelFunc);
        Node.Active = true;
    }

    public void onOk()
    {
        close();
        m_okFunc?.Invoke();
    }

    public void onCancel()
    {
        close();
        m_cancelFunc?.Invoke();
    }

    public void close() => Node.Active = false;
}
