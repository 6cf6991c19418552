namespace Client;

/// <summary>A page of the guest list, with its groups sorted by index.</summary>
public sealed class RecruitVo(pre_recruit_tab tab)
{
    public int p_type { get; } = tab.type;
    public int p_unlock { get; private set; } = tab.unlock_tag;
    /// <summary>The player who unlocked this page for others by buying a group of heroes. Only set for pages of type GUILD.</summary>
    public display_role p_players { get; private set; } = tab.unlock_role;
    public List<pre_recruit_button> p_list { get; } = [.. tab.buttons.OrderBy(static button => button.index)];

    public void UpdateButton(pre_recruit_button button)
    {
        p_list.RemoveAll(known => known.index == button.index);
        p_list.Add(button);
        p_list.Sort(static (one, other) => one.index.CompareTo(other.index));
    }

    public void UpdateItem(int unlock_tag, display_role unlock_role) => (p_unlock, p_players) = (unlock_tag, unlock_role);

    public bool HavenotClick() => p_unlock != 0 && p_list.Exists(static button => button.status == (int)RecruitState.Random);
}

/// <summary>The state of the guest list, as sent by the servers. The guest list is an event in which players can buy groups of heroes.</summary>
public sealed class RecruitData
{
    const int ActivityRow = 3;

    bool m_act_tag;
    Countdown left;

    public List<RecruitVo> p_list { get; } = [];

    public bool IsRunning => m_act_tag;

    public void initData(byte act_tag, int left_sec, pre_recruit_tab[] tabs)
    {
        p_list.Clear();
        p_list.AddRange(tabs.Select(static tab => new RecruitVo(tab)));
        updateTab(act_tag, left_sec);
    }

    public void updateTab(byte act_tag, int left_sec)
    {
        m_act_tag = act_tag == 1;
        left = new Countdown(left_sec);
        ActivityManager.Instance.UpdateActivityTips(ActivityRow);
    }

    public void updateData(int type, pre_recruit_button button)
    {
        getRecruitData(type)?.UpdateButton(button);
        ActivityManager.Instance.UpdateActivityTips(ActivityRow);
    }

    public void updateRole(int type, int unlock_tag, display_role unlock_role)
    {
        getRecruitData(type)?.UpdateItem(unlock_tag, unlock_role);
        ActivityManager.Instance.UpdateActivityTips(ActivityRow);
    }

    public RecruitVo? getRecruitData(int type) => p_list.Find(tab => tab.p_type == type);

    public int getLeftTime() => left.Value;

    /// <summary>Whether the event is running, or the player can still buy a group of heroes from the last event.</summary>
    public bool getActiveIsOpen() => m_act_tag || getActiveBtnIsOpen();

    public bool getActiveBtnIsOpen() =>
        p_list.Exists(static tab => tab.p_list.Exists(static button => button.status == (int)RecruitState.Buy && RecruitManager.Instance.getBtnLeftTime(button) >= 1));

    /// <summary>Whether the event is running and the player can still invite a group.</summary>
    public bool HavenotClick() => m_act_tag && HasUnused;

    /// <summary>
    /// Whether the event is not running, although there are groups of heroes that the player has not invited yet. Despite the method's name, the
    /// buttons of these groups are inactive.
    /// </summary>
    public bool IsButtomActive() => !m_act_tag && HasUnused;

    bool HasUnused => p_list.Exists(static tab => tab.HavenotClick());
}
