namespace Client;

[Template("Chat/ChatMiniCell")]
public sealed partial class ChatMiniCell : NewQorBaseCell<ChatVo>
{
    const int LineHeight = 23, Margin = 26, StartX = 2, StartXFromRight = 20, StartY = 5;

    public event Action<ChatMiniCell>? onUpdate;
    public event Action<ChatMiniCell>? onClick;

    /// <summary>The width of the cell in pixels. 0 keeps the template's width.</summary>
    [Authored] public int ChatWidth;

    [Node("Back")] Node m_back;
    [Node("MsgContent")] UIWidget m_widget;
    [Node("ChatLabel")] Node m_textGo;
    [Node("FaceObj")] Node m_FaceSp;

    RichTextView? m_richText;
    bool m_isinit;

    public override int GetContentHeight() => m_widget.Height + 2;

    protected override void initCell()
    {
        if (m_isinit) initInfo();
    }

    /// <summary>Returns the text in front of a chat line: the sender's name or, in private conversations, who wrote to whom.</summary>
    [ForScripts] public string getRolename() => m_data switch
    {
        null => "",
        { type: ChatChannelType.PRIVATE, isSelf: true } => Text("CHAT_LANGUAGE_YOUTOOTHER", ChatManager.Instance.data.getPrivateRole(m_data.p_privateRoleId)?.from_role.rolename ?? ""),
        { type: ChatChannelType.PRIVATE } => Text("CHAT_LANGUAGE_OTHERTOYOU", m_data.rolename),
        { isSelf: true } => Text("CHAT_LANGUAGE_YOUSPEAK_STR"),
        _ => GameLanguageManager.Instance.isArabic() ? ":" + m_data.rolename : m_data.rolename + ":",
    };

    protected override void onCreated()
    {
        m_isinit = true;
        if (ChatWidth != 0) m_widget.Width = ChatWidth;
        m_back.OnClick(() => onClick?.Invoke(this));
        initInfo();
    }

    protected override void onDestroyed() => m_richText?.destory();

    void initInfo()
    {
        if (m_data is null) return;
        var isArabic = GameLanguageManager.Instance.isArabic();
        m_richText?.destory();
        m_richText = new RichTextView(m_widget, m_textGo, null) { cellWidth = m_widget.Width - Margin, cellHeight = LineHeight, p_isreverse = isArabic };
        m_richText.setStartPos(isArabic ? StartXFromRight : StartX, StartY);
        m_richText.setRichLine(getRichLine(m_data));
        // Raises onUpdate one frame later, because its listeners read the heights of the labels. These are only correct from the next frame on.
        DelayCall(0, () =>
        {
            m_back.Get<HitBox>()?.Fit(0);
            onUpdate?.Invoke(this);
        });
    }

    RichLine getRichLine(ChatVo line)
    {
        var rich = new RichLine();
        rich.addLineItem(ChatInfoType.FACE, Text($"CHAT_LANGUAGE_CHANEL_NAME_{(int)line.type}"), ColorDefine.QUALTY_1, m_FaceSp, false, 0);
        rich.addLineItem(ChatInfoType.FACE, HtmlUtils.getUIEventTextWithoutEvent(line.content), ColorDefine.QUALTY_1, m_FaceSp, false, 0);
        return rich;
    }
}
