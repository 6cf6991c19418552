namespace Client;

/// <summary>Where the player writes a line, with faces to put into it. Every chat has one.</summary>
[Template("Chat/NewChatPanel", "InputNode")]
public sealed partial class ChatInputRow : BaseComponent
{
    [Node] UIInput ChatInput;
    [Node] Node SendButton;
    [Node("SendButton/Label")] UILabel sendLb;
    [Node] Node FaceBtn;
    [Node] Node FaceNode;

    Action<string> m_send = null!;
    FacePanel? m_facePanel;

    /// <param name="send">Gets what may be said.</param>
    public void init(Action<string> send)
    {
        m_send = send;
        (ChatInput.Limit, ChatInput.Placeholder) = (ChatDefine.MAX_ENGINPUT_NUM, Text("CHAT_LANGUAGE_INPUT_DUFAULT_VALUE"));
        (ChatInput.PlaceholderColor, ChatInput.TextColor) = (ColorDefine.BTN_WHITE, ColorDefine.NORMALWHITE);
        sendLb.Text = Text("TALK_SEND_STR");
        SendButton.OnClick(onSubmit);
        FaceBtn.OnClick(onClickFaceBtn);
        AtEnd(ChatInput.Deselect);
    }

    /// <summary>A line that will not do stays in the field.</summary>
    void onSubmit()
    {
        if (ChatManager.Instance.Prepare(ChatInput.Value) is not { } text) return;
        m_send(text);
        ChatInput.Value = "";
    }

    void onClickFaceBtn()
    {
        FaceNode.Active = true;
        if (m_facePanel is null)
        {
            m_facePanel = FaceNode.Add<FacePanel>();
            m_facePanel.setClickAction(ChoseFace);
        }
        m_facePanel.setData([]);
    }

    void ChoseFace(string faceid) => ChatInput.Insert($"{{{faceid}}}");
}
