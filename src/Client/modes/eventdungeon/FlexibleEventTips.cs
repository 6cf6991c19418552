using System.Globalization;

namespace Client;

public sealed class FlexibleEventTips : PlainTip
{
    Action? m_CloseAction;

    public void setData(int eventid, Action? normalaction)
    {
        m_CloseAction = normalaction;
        var row = flexible_ins_event_proto.Instance.Find(eventid.ToString(CultureInfo.InvariantCulture));
        Show(Localized(row?.titlestr), Localized(row?.desstr));
    }

    protected override void Close()
    {
        TipsManager.Instance.DirectCloseFlexibleEventTip();
        m_CloseAction?.Invoke();
    }
}
