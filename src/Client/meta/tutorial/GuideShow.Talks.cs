namespace Client;

partial class GuideShow
{
    bool m_ishidetalkwnd;

    void registTalkWnds() { }

    void ForgetTalkHiding() => m_ishidetalkwnd = false;

    public bool showNextTalk() => false;

    public void setTalkShow(bool isshow) => m_ishidetalkwnd = !isshow;
}
