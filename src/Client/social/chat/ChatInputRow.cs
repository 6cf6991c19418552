namespace Client;

[Template("Chat/NewChatPanel", "InputNode")]
public sealed partial class ChatInputRow : BaseComponent
{
    [Node] UIInput ChatInput;
    [Node] Node SendButton;
    [Node] Node FaceBtn;
    [Node] Node FaceNode;

    /// <summary>
    /// In the text field, each emoji is a single character from Unicode's private use area. The first emoji is the character after this one.
    /// </summary>
    const char EmojiBase = '\uE000';

    Action<string> m_send = null!;
    FacePanel? m_facePanel;

    /// <param name="send">Called with the text when the player sends it. Not called if the text is not allowed.</param>
    public void init(Action<string> send)
    {
        m_send = send;
        (ChatInput.Limit, ChatInput.Placeholder) = (ChatDefine.MAX_ENGINPUT_NUM, Text("CHAT_LANGUAGE_INPUT_DUFAULT_VALUE"));
        ChatInput.TextColor = ColorDefine.NORMALWHITE;
        ChatInput.EmojiOf = static letter => EmojiRowOf(letter)?.id;
        // Lowers the text field's limit for each emoji. An emoji is a single character in the field, but is sent as a longer name.
        ChatInput.Changed += typed => ChatInput.Limit = ChatDefine.MAX_ENGINPUT_NUM - UIInput.WeightOf(EncodeEmojis(typed)) + UIInput.WeightOf(typed);
        SendButton.OnClick(onSubmit);
        FaceBtn.OnClick(onClickFaceBtn);
        AtEnd(ChatInput.Deselect);
    }

    /// <summary>Sends the text and empties the field. A rejected text stays in the field.</summary>
    void onSubmit()
    {
        if (ChatManager.Instance.Prepare(EncodeEmojis(ChatInput.Value)) is not { } text) return;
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

    /// <summary>
    /// Inserts an emoji, unless the text that will be sent would become too long. This text contains the emoji's name instead of a single character.
    /// </summary>
    void ChoseFace(string faceid)
    {
        var face = (char)(EmojiBase + 1 + face_proto.Instance._table.FindIndex(row => row.id == faceid));
        if (UIInput.WeightOf(EncodeEmojis(ChatInput.Value + face)) <= ChatDefine.MAX_ENGINPUT_NUM) ChatInput.Insert($"{face}");
    }

    static face_protoItem? EmojiRowOf(char letter) => letter > EmojiBase ? face_proto.Instance._table.ElementAtOrDefault(letter - EmojiBase - 1) : null;

    /// <summary>Returns the text as it is sent, with an ID in braces instead of each emoji, such as {#1}.</summary>
    static string EncodeEmojis(string typed) => string.Concat(typed.Select(static letter => EmojiRowOf(letter) is { } face ? $"{{{face.id}}}" : $"{letter}"));
}
