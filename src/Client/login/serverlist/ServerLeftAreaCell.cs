/*
 * Shows one server area as a button and hands a click on it to the owner's callback. The window
 * sets p_chooseFunc, then highlights the cell whose GetDataId equals the chosen area's groupID.
 */
namespace Client;

/// <summary>The button of a server area.</summary>
[Template("ServerList/ServerAreaCell")]
public sealed partial class ServerLeftAreaCell : QorBaseCell
{
    [Node("tag")] UISprite m_checkBtn;
    [Node("tag/servelLb")] UILabel m_serverNameLb;

    ServerListVo? m_data;
    bool m_isinit;

    public Action<ServerListVo>? p_chooseFunc;

    public override void SetData(object data)
    {
        setUIType(0);
        m_data = data as ServerListVo;
        m_serverNameLb.Text = m_data?.groupName ?? "";
    }

    public override object? GetData() => m_data;

    public override object? GetDataId() => m_data?.groupID;

    public void setSelected(bool isSelected) => m_checkBtn.SpriteName = isSelected ? "fenye_anniu1" : "fenye_anniu";

    public void setOnchoose()
    {
        if (m_data is not null) p_chooseFunc?.Invoke(m_data);
    }

    /// <summary>Sets up the cell on the first call.</summary>
    public void setUIType(int index)
    {
        // Both the grid's setup callback and SetData call this, so the flag keeps the drag
        // component and click handler from being registered again.
        if (m_isinit) return;
        m_isinit = true;
        m_checkBtn.Node.Add<QorDragScrollView>();
        m_checkBtn.Node.OnClick(setOnchoose);
    }
}
