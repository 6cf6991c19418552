namespace Client;

/// <summary>Shows a line of the chat.</summary>
public sealed class NewChatCell : QorBaseCell
{
    ChatVo? m_data;

    public override void SetData(object data)
    {
        m_data = (ChatVo)data;
        updateContent();
    }

    public override object? GetData() => m_data;

    public override object? GetDataId() => m_data;

    /// <summary>Draws the text anew.</summary>
    public void updateContent() => Node.Get<UILabel>()?.Text = m_data?.content ?? "";
}
