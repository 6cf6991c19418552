namespace Client;

/// <summary>A server area in a simple list, for templates from scripts.</summary>
public sealed class ServerListCell : GridCell
{
    ServerListVo? m_data;

    protected override void OnCreate() => Node.OnClick(() =>
    {
        if (m_data is not null) ServerListManager.Instance.setZoneList(m_data);
    });

    public override void setData(GridVO record)
    {
        base.setData(record);
        m_data = record as ServerListVo;
        Node.Child("Label").Get<UILabel>()!.Text = m_data is null ? "" : $"{m_data.groupName}{m_data.groupID}";
    }
}
