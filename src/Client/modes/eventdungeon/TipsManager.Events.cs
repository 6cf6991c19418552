namespace Client;

public sealed partial class TipsManager
{
    readonly TipSlot<FlexibleEventTips> m_EventTips = new("Tips/FlexibleEventTips", ui => ui.popWndLayer);

    public void DirecOpenFlexibleEventTip(int eventid, Action? normalaction) => m_EventTips.Open(panel => panel.setData(eventid, normalaction));

    public void DirectCloseFlexibleEventTip() => m_EventTips.Close();
}
