namespace Client;

/// <summary>Shows the steps of a lesson and the people who talk.</summary>
public sealed partial class GuideShow
{
    public GuideShow() => registTalkWnds();
}
