namespace Client;

/// <summary>A panel of emoji to insert into a chat line.</summary>
[Template("Chat/FacePanel")]
public sealed partial class FacePanel : BaseWnd
{
    [Node("bg")] Node m_bg;
    [Node("GridNode/Node")] QorGridList m_grid;

    string[] m_data = [];
    Action<string>? m_ChoseAction;

    public void setClickAction(Action<string> chosen) => m_ChoseAction = chosen;

    /// <summary>Hides the panel instead of destroying it, since it will be needed again.</summary>
    public override void CloseWnd(bool formclickcloseBtn) => Node.Active = false;

    protected override void OnArguments() => m_data = [.. face_proto.Instance._table.Select(static row => row.id)];

    protected override void init()
    {
        m_grid.OnCreateCell += node => node.GetOrAdd<faceCell>().RegistEvent(OnClickItem);
        m_grid.init();
    }

    protected override void registEvent() => m_bg.OnClick(() => CloseWnd(false));

    protected override void initWnd() => m_grid.SetData(m_data);

    void OnClickItem(string face)
    {
        m_ChoseAction?.Invoke(face);
        CloseWnd(false);
    }
}

/// <summary>An emoji in the panel. Its ID is also the name of its sprite.</summary>
[Template("Chat/FacePanel", "GridNode/cell")]
public sealed partial class faceCell : NewQorBaseCell<string>
{
    [Node(".")] UISprite m_faceSp;

    Action<string>? m_ClickAction;

    public void RegistEvent(Action<string> clicked) => m_ClickAction = clicked;

    protected override void registEvent() => Node.OnClick(() =>
    {
        if (m_data is not null) m_ClickAction?.Invoke(m_data);
    });

    protected override void initCell() => m_faceSp.SpriteName = m_data ?? "";
}
