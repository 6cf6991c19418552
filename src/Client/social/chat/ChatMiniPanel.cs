using System.Text.RegularExpressions;

namespace Client;

/// <summary>Shows the latest line of a channel on the main screen for a few seconds. A click opens the chat.</summary>
[Template("MainUI/MainUI", "shownode/selfnode/BottomLeft/bottomleftpos/MiniChat")]
public sealed partial class ChatMiniPanel : WoxComponent
{
    const float ShownSeconds = 5, SlideSeconds = 0.3f;
    const int ShownX = 433, m_leftpos = -90, Y = 6;
    /// <summary>The available width for the text in pixels, not including the "…" at the end of a text that is cut off.</summary>
    const int LineWidth = 294;

    [Node] Node chaticonsp;
    [Node] Node chatbgsp;
    [Node("chatbgsp/MsgContent")] UIWidget words;
    [Node("chatbgsp/ChatLabel")] UILabel m_chatLb;
    [Node("chatbgsp/FaceObj")] Node FaceObj;

    RichTextView m_richText = null!;
    bool m_isinit;
    bool m_isShow;
    double m_lastTime;
    ChatChannelType m_channel = ChatChannelType.WORLD;

    /// <summary>How many earlier chat lines the panel receives when it is created.</summary>
    public int MaxShowNum { get; set; } = 1;
    public bool p_omit { get; set; } = true;

    /// <summary>The channel of the panel. The setter does nothing, since only <see cref="init"/> sets the channel.</summary>
    public ChatChannelType ChannelType { get => m_channel; set { } }

    public void init(ChatChannelType channel)
    {
        m_channel = channel;
        if (m_isinit) return;
        m_isinit = true;
        m_richText = new RichTextView(words, m_chatLb.Node, FaceObj) { cellWidth = LineWidth, iconwidth = FaceObj.Get<UISprite>()!.Width, MaxLines = 1 };
        chatbgsp.LocalPosition = new Vector3(m_leftpos, Y, 0);
        chatbgsp.Get<UISprite>()!.Alpha = 0;
        chatbgsp.OnClick(OpenChat);
        chaticonsp.OnClick(OpenChat);
        ChatManager.Instance.registListener(this);
        AtEnd(() => ChatManager.Instance.unRegistListener(this));
    }

    public void addChatInfo(ChatVo vo)
    {
        if (vo.content.Length == 0 || !ShowsChannel(vo.type) || IsInTheWay) return;
        if (!m_isShow) Slide(true);
        m_lastTime = World.Clock.RealTime;
        var name = vo.isSelf ? $"{MainCharManager.Instance.getAttrValue(AttrKeyDefine.ATTR_NAME)}" : vo.rolename;
        var line = new RichLine();
        line.addLineItem(ChatInfoType.TEXT, vo.type == ChatChannelType.SYSTEM ? "" : Text("TALK_MININAME_STR", name), ColorDefine.QUALTY_1, null, false, 0);
        line.addLineItem(ChatInfoType.FACE, MarkupPattern().Replace(vo.content, ""), ColorDefine.QUALTY_1, FaceObj, false, 0);
        m_richText.setRichLine(line);
    }

    /// <summary>
    /// Whether the panel would cover the buttons of a selected building. If so, it stays hidden, and new lines only appear in the chat window.
    /// </summary>
    bool IsInTheWay => !m_isShow && UICenterManager.Instance.p_mainWnd?.ChoiceButtons is { ActiveInHierarchy: true };

    /// <summary>
    /// Whether the panel shows lines of the given channel. A panel for the world channel also shows lines from the guild and the system. It shows
    /// neither private lines nor lines from the team.
    /// </summary>
    bool ShowsChannel(ChatChannelType type) => m_channel switch
    {
        ChatChannelType.PRIVATE or ChatChannelType.TEAM => false,
        ChatChannelType.WORLD => type is not (ChatChannelType.PRIVATE or ChatChannelType.TEAM),
        _ => type == m_channel,
    };

    protected override void OnUpdate()
    {
        if (!m_isinit || World.Clock.RealTime - m_lastTime < ShownSeconds) return;
        m_lastTime = World.Clock.RealTime;
        if (m_isShow) Slide(false);
    }

    void Slide(bool isIn)
    {
        m_isShow = isIn;
        var position = chatbgsp.LocalPosition;
        UIUtils.addpositionTween(chatbgsp, 0, 0, TweenMethod.Linear, SlideSeconds, position, position with { X = isIn ? ShownX : m_leftpos }, true);
        // Fades the panel while it slides in or out. In wide windows, the panel would otherwise still be visible next to the interface after it has
        // slid out.
        UIUtils.addAlphaTween(chatbgsp, 0, 0, SlideSeconds, isIn ? 0 : 1, isIn ? 1 : 0, true, TweenMethod.Linear, TweenStyle.Once);
    }

    static void OpenChat() => PopWindowManager.Instance.open(WndNameDefine.SOCIAL_WND);

    [GeneratedRegex(@"\[.+?\]|\<.+?\>")]
    private static partial Regex MarkupPattern();
}
