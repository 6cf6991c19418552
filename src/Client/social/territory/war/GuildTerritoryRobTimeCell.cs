using static Shared.GuildTerritoryDefine;

namespace Client;

/// <summary>A cell for a time at which the guild's next plunder war can begin. There is an additional cell for selecting no time.</summary>
[Template("GuildTerritory/RobTimeCell")]
public sealed partial class GuildTerritoryRobTimeCell : WoxComponent
{
    const int SecondsPerHour = 60 * 60;

    [Node] Node traySp;
    [Node("chooseTag")] UISprite m_chooseTag;
    [Node("timeLb")] UILabel m_timeLb;
    [Node("desLb")] UILabel m_desLb;

    GuildTerritoryRobTimeSettingWnd m_wnd = null!;
    byte m_index;

    /// <param name="index">The number of the time slot (counted from 1). 0 for the cell that selects no time.</param>
    public void SetData(GuildTerritoryRobTimeSettingWnd window, byte index, IntegerList? slot)
    {
        (m_wnd, m_index) = (window, index);
        m_timeLb.Text = slot is null ? Text("GUILD_TERRITORY_UNSET_TIME_STR") : PlunderTimes.TextOf(slot);
        UpdateChoosed();
        UpdateTimeShow();
    }

    public void UpdateChoosed() => m_chooseTag.SpriteName = m_wnd.GetCurChooseIndex() == m_index ? "tongyongxuanze1" : "tongyongxuanze";

    /// <summary>
    /// Labels the time slot of the last war and the slot of the next one. The labels are only visible during the cooldown after a war.
    /// </summary>
    public void UpdateTimeShow()
    {
        var (last, next) = (m_wnd.GetLastTime(), m_wnd.GetNextIndex());
        var since = ServerDataTimeManager.Instance.getCurrentTimeStamp() - last;
        var left = GuildTerritoryManager.Instance.GetCommonValue(COMMON_SET_TIME_COOL_TIME) - since;
        var isLast = last == 0 ? m_index == 0 : m_index != 0 && PlunderTimes.IndexOf(last) == m_index;
        m_desLb.Node.Active = next != 0 && left > 0 && (isLast || m_index == next);
        m_desLb.Text = isLast ? Text("GUILD_TERRITORY_LAST_TIME_STR") : Text("GUILD_TERRITORY_EFFECT_TIME_STR", since / SecondsPerHour);
    }

    protected override void onCreated() => traySp.OnClick(() => m_wnd.OnChooseIndex(m_index));
}
