/*
 * Fills the announcement from the event's row and waits for a tap, which ends it.
 */
namespace Client;

/// <summary>Announces an event in the event dungeon. A tap starts its dialogue.</summary>
public sealed partial class FlexibleEventTips : WoxComponent
{
    [Node] Node clickArea;
    [Node] UILabel TitleLb;
    [Node] UILabel desLb;
    [Node] UILabel ClcikLb;

    Action? m_CloseAction;

    public void setData(int data, Action? CloseAction)
    {
        m_CloseAction = CloseAction;
        var story = flexible_ins_event_proto.Instance.FindById(data);
        TitleLb.Text = Text(story?.titlestr);
        desLb.Text = Text(story?.desstr);
        ClcikLb.Text = Text("COMMON_CLICK_ANY_AREA_GO_STR");
        clickArea.OnClick(onClickArea);
    }

    void onClickArea()
    {
        // The announcement closes before the action runs, since the action may open a window, as
        // FlexibleManager's does with the dialogue.
        TipsManager.Instance.DirectCloseFlexibleEventTip();
        m_CloseAction?.Invoke();
    }
}
