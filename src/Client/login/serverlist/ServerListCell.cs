namespace Client;

/// <summary>An area in a plain list, for templates that scripts bring.</summary>
public sealed class ServerListCell : GridCell
{
    ServerListVo? m_data;

    protected override void OnCreate()
    {
        base.OnCreate();
        Node.OnClick(() =>
        {
            if (m_data is not null) ServerListManager.Instance.setZoneList(m_data);
        });
    }

    public override void setData(GridVO record)
    {
        base.setData(record);
        m_data = record as ServerListVo;
        Node.Child("Label").Get<UILabel>()!.Text = m_data is null ? "" : $"{m_data.groupName}{m_data.groupID}";
    }
}
