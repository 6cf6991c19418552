using System.Text.Json;

namespace Client;

/// <summary>A chat line with the sender's name and portrait, and a bubble with the text. System messages consist only of text.</summary>
[Template("Chat/NewChatCell")]
public sealed partial class NewChatCell : QorBaseCell
{
    const string SELF_CONTENT_BG = "jiugongge_wenzidi", OTHER_CONTENT_BG = "jiugongge_wenzidi1";
    const int p_Titleheight = 55, p_maxsyswidth = 716, m_faceWidth = 40, systemheight = 46;
    /// <summary>The vertical space between chat lines without names, in pixels.</summary>
    const int Gap = 34;
    const int LineHeight = 40, Margin = 40, MinBubbleHeight = 50, NameY = 14;
    const int FirstLineY = -28;

    /// <summary>The maximum width of the bubble with the text, in pixels.</summary>
    public int p_maxwidth = 610;

    [Node] Node RoleNode;
    [Node("RoleNode/msgbgsp/msgbgcontentsp")] UISprite bubble;
    [Node("RoleNode/msgbgsp/rolenameLb")] UILabel nameLb;
    [Node("RoleNode/msgbgsp/TitleNode")] Node titleNode;
    [Node("RoleNode/msgbgsp/TitleNode/Sprite")] UISprite titleSp;
    [Node("RoleNode/msgbgsp/TitleNode/nameLb")] UILabel titleLb;
    [Node("RoleNode/msgbgsp/MsgContent")] UIWidget words;
    [Node("RoleNode/iconbgsp")] Node head;
    [Node("RoleNode/iconbgsp/iconsp")] UISprite iconsp;
    [Node("RoleNode/iconbgsp/FrameSp")] UISprite FrameSp;
    [Node("RoleNode/FaceObj")] Node FaceObj;
    [Node] Node ChatLabel;
    [Node] Node SystemNode;
    [Node("SystemNode/ContentGo")] UIWidget news;
    [Node("SystemNode/SysTemLabel")] Node SysTemLabel;

    ChatVo? m_data;
    RichTextView? m_richText;
    RichTextView m_sysrichText = null!;
    string defaultIcon = "", defaultFrame = "";
    int bubbleHeight = MinBubbleHeight;

    public override object? GetData() => m_data;

    public override object? GetDataId() => m_data?.key;

    public override int GetContentHeight() =>
        m_data is null || m_richText is null ? 0
        : m_data.type == ChatChannelType.SYSTEM ? systemheight * m_sysrichText.Getheightcount()
        : bubbleHeight + (m_data.type == ChatChannelType.PRIVATE ? Gap : p_Titleheight);

    public override void SetData(object data)
    {
        m_data = data as ChatVo;
        if (m_data is null) return;
        init();
        updateInfo(m_data);
        if (m_data is not { p_isnew: true, type: not ChatChannelType.PRIVATE }) return;
        m_data.p_isnew = false;
        Event.CHAT_OLD.Publish(m_data);
    }

    public void updateContent()
    {
        if (m_data is null) return;
        updateInfo(m_data);
        if (Node.Parent?.Get<QorGridList>() is { Node.ActiveInHierarchy: true } list) list.UpdateCellPos();
    }

    void init()
    {
        if (m_richText is not null) return;
        m_richText = new RichTextView(words, ChatLabel, FaceObj) { cellWidth = p_maxwidth - Margin, cellHeight = LineHeight };
        m_sysrichText = new RichTextView(news, SysTemLabel, null) { cellWidth = p_maxsyswidth - Margin, cellHeight = LineHeight };
        (defaultIcon, defaultFrame) = (iconsp.SpriteName, FrameSp.SpriteName);
        bubble.Node.Add<QorDragScrollView>();
        bubble.Node.OnClick(OfferTranslation);
        head.OnClick(OnclickIcon);
        AtEnd(() =>
        {
            m_richText.destory();
            m_sysrichText.destory();
        });
    }

    void OfferTranslation()
    {
        if (m_data is null or { isSelf: true } or { issystem: true }) return;
        m_data.p_transType = TranslatTipsType.CHAT_CELL;
        PopWindowManager.Instance.open(WndNameDefine.TRANSLATE_TIPS, [(int)TranslatTipsType.CHAT_CELL, this, PositionBeside(bubble)]);
    }

    /// <summary>Returns a position for the translation window at which it does not cover the chat line.</summary>
    static Vector3 PositionBeside(UISprite words)
    {
        var line = words.Area.Transform(words.Node.Matrix);
        return new Vector3(line.Center + (FreeSpace.FindOffset([UiRectangle.Around(line.Center, TranslatTips.Size)], [line], words.World.Ui.View.ControlArea) ?? default), 0);
    }

    void OnclickIcon()
    {
        if (m_data is not null) RoleManager.Instance.send_inspect_role_base_generic_c2s(m_data.roleid);
    }

    void updateInfo(ChatVo line)
    {
        var isNews = line.type == ChatChannelType.SYSTEM;
        (RoleNode.Active, SystemNode.Active) = (!isNews, isNews);
        if (isNews)
        {
            m_sysrichText.setRichLine(getRichLine(line));
            return;
        }
        ShowName(line);
        ShowHead(line);
        m_richText!.setRichLine(getRichLine(line));
        FitBubble(line.isSelf);
    }

    /// <summary>Shows the sender's name and title. Hides them in private conversations, which only have two speakers.</summary>
    void ShowName(ChatVo line)
    {
        var isPrivate = line.type == ChatChannelType.PRIVATE;
        var title = line.isSelf ? MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_TITLE) : line.title;
        (nameLb.Node.Active, titleNode.Active) = (!isPrivate, !isPrivate && title != 0);
        if (isPrivate) return;
        nameLb.Text = line.isSelf ? $"{MainCharManager.Instance.getAttrValue(AttrKeyDefine.ATTR_NAME)}" : line.rolename;
        titleLb.Text = titleNode.Active ? SettingManager.Instance.GetTitleWithId(title)?.p_name ?? "" : "";
        titleSp.Width = titleLb.Width + 24;
        nameLb.Pivot = line.isSelf ? Pivot.Right : Pivot.Left;
        nameLb.Node.LocalPosition = new Vector3(line.isSelf ? p_maxwidth - 10 : titleNode.Active ? titleLb.Width + 30 : 0, NameY, 0);
        titleNode.LocalPosition = new Vector3(line.isSelf ? p_maxwidth - 40 - nameLb.Width - titleLb.Width : 5, NameY, 0);
    }

    void ShowHead(ChatVo line)
    {
        var player = MainCharManager.Instance;
        var (icon, frame) = line.isSelf ? (player.getAttrValueInt32(AttrKeyDefine.ATTR_ICON), player.getAttrValueInt32(AttrKeyDefine.ATTR_ICON_FRAME)) : (line.iconid, line.frame);
        iconsp.SpriteName = head_portrait_proto.Instance.FindById(icon)?.icon ?? defaultIcon;
        FrameSp.SpriteName = frame_proto.Instance.FindById(frame)?.icon ?? defaultFrame;
        head.LocalPosition = new Vector3(line.isSelf ? p_maxwidth - 30 : -120, -15, 0);
    }

    void FitBubble(bool isOwn)
    {
        var right = words.Node.Children.Where(static label => label.Active).Select(static label => label.Get<UILabel>()!)
            .Select(static label => label.Node.LocalPosition.X + label.Width + (label.Text.Length == 0 ? m_faceWidth : 0)).DefaultIfEmpty().Max();
        var width = Math.Max(m_faceWidth, (int)right + 30);
        bubbleHeight = Math.Max(MinBubbleHeight, words.Height + 18);
        bubble.SetSize(width, bubbleHeight);
        bubble.SpriteName = isOwn ? SELF_CONTENT_BG : OTHER_CONTENT_BG;
        bubble.Pivot = isOwn ? Pivot.TopRight : Pivot.TopLeft;
        bubble.Node.LocalPosition = new Vector3(isOwn ? p_maxwidth : -5, 0, 0);
        words.Node.LocalPosition = new Vector3(isOwn ? p_maxwidth + 14 - width : 10, FirstLineY, 0);
    }

    /// <summary>Formats the text of a chat line. Only lines from the server may contain links, since players could write misleading ones.</summary>
    RichLine getRichLine(ChatVo line)
    {
        var rich = new RichLine();
        if (!line.issystem)
        {
            rich.addLineItem(ChatInfoType.FACE, line.content, ChatColor.CHAT_NORMALTALK, FaceObj, false, 0);
            return rich;
        }
        try
        {
            HtmlUtils.getRichlineContent(line.content, rich, ChatColor.CHAT_NORMALTALK);
        }
        catch (JsonException)
        {
            rich.clear();
            rich.addLineItem(ChatInfoType.TEXT, HtmlUtils.getUIEventTextWithoutEvent(line.content), ChatColor.CHAT_NORMALTALK, null, true, 0);
        }
        return rich;
    }
}
