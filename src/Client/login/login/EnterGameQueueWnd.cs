namespace Client;

/// <summary>
/// Shows the player's position in the queue for a full server. The displayed number counts down automatically. The window regularly asks the server
/// whether the player can enter.
/// </summary>
public sealed partial class EnterGameQueueWnd : BaseWnd
{
    /// <summary>
    /// Added to the queue position that the server reports first. The displayed number can then count down between two reports, and never has to
    /// rise.
    /// </summary>
    const int PositionMargin = 10;

    const int DotCount = 3;
    const float DotTime = 0.6f;

    [Argument] int? queuePosition;
    [Node("BaseWndBagSmallNoXianNode/shownode/titleLb")] UILabel titleLb;
    [Node("BaseWndBagSmallNoXianNode/shownode/closeBtn")] Node closeBtn;
    [Node("shownode/contentnode/tipLb")] UILabel tipLb;
    [Node("shownode/contentnode/leftnumLb")] UILabel leftnumLb;

    readonly float m_changenumtotaltime = 3;
    readonly float m_sendmsgtimetotaltime = 30;
    readonly int m_minLeftnum = 5;

    LabelEllipsisTween m_tween = null!;
    int m_index = -1;
    float m_changenumtime;
    float m_sendmsgtime;

    protected override void OnArguments()
    {
        if (queuePosition is { } ahead) m_index = m_index == -1 ? ahead + PositionMargin : Math.Min(m_index, ahead);
    }

    protected override void init()
    {
        m_closeBtn = closeBtn;
        m_tween = leftnumLb.Node.Add<LabelEllipsisTween>();
        m_tween.SetLable(leftnumLb);
    }

    protected override void initWnd()
    {
        m_tween.PlayForwad(QueueText, DotCount, DotTime);
        InitLeftNum();
    }

    protected override void OnUpdate()
    {
        var passed = World.Clock.Delta;
        if ((m_changenumtime += passed) >= m_changenumtotaltime)
        {
            m_changenumtime = 0;
            if (m_index > m_minLeftnum) m_index--;
            InitLeftNum();
        }
        if ((m_sendmsgtime += passed) < m_sendmsgtimetotaltime) return;
        m_sendmsgtime = 0;
        LoginManager.Instance.RetrayLoginToServer();
    }

    string QueueText => Text("ENTER_GAME_QUEUE_LEFTNUM_STR", [m_index]);

    void InitLeftNum() => m_tween.UpdateContent(QueueText);
}
