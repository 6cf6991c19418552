namespace Client;

partial class GuideShow
{
    void registTalkWnds() { }
}
