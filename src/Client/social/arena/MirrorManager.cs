namespace Client;

/// <summary>The arena: fights against teams of other players, who are not online for it.</summary>
public sealed partial class MirrorManager : BaseManager<MirrorManager>
{
    readonly MirrorPacket m_packet;
    readonly MirrorData m_data = new();

    /// <summary>Whether the arena window was opened after a battle. If so, closing it returns the player to the town.</summary>
    bool m_isbackformbattle;
    /// <summary>Whether the player has won the last arena battle, so that the arena window can celebrate the victory.</summary>
    bool hasWon;
    /// <summary>A reward that arrived during a battle and is shown afterwards.</summary>
    mirror_box_rewards_s2c? m_boxrewards;
    byte m_lastfightindex;
    mirror_rival_list_s2c? m_lastrivallist;
    mirror_rival_list_s2c? m_currivallist;

    public MirrorManager()
    {
        m_packet = new MirrorPacket(this);
        ExploreManager.Instance.SetEntrance(ExploreDefine.CHALLENGE_TYPE.MIRROR, new(OpenMirrorListWnd) { Function = FunctionOpenDefine.FUNC_MIRROR });
        regist<MirrorWnd>(WndNameDefine.MIRROR_WND);
        regist<MirrorFightWnd>(WndNameDefine.MIRROR_FIGHT_WND);
        regist<MirrorRewardWnd>(WndNameDefine.MIRROR_REWARD_WND);
        regist<CommonShopWnd>(WndNameDefine.COMMON_SHOP_WND);
        regist<MirrorBoxRewardWnd>(WndNameDefine.MIRROR_BOX_REWARD_WND);
        regist<MirrorGradeWnd>(WndNameDefine.MIRROR_GRADE_WND);
        regist<MirrorRankWnd>(WndNameDefine.MIRROR_RANK_WND);
        MallManager.Instance.RegisterShop(MallType.HONOR, ResourceTypeDefine.HONOR, FunctionOpenDefine.FUNC_MIRROR,
            static () => mirror_mall_proto.Instance._table.Select(static row => new MallVo(row)),
            Event.MIRROR_MALL_BOUGHE_UPDATE, Event.MIRROR_MALL_REFRESH_ALL);
        var duel = new MirrorBattle(this);
        BattleManager.Instance.SetMode(BattleManager.BattleType.MIRROR, duel);
        BattleManager.Instance.SetMode(BattleManager.BattleType.TEST_MIRROR, duel);
    }

    /// <summary>Requests the rivals. The window opens with the response.</summary>
    public void OpenMirrorListWnd()
    {
        // Resets both flags, which are still set if the arena window did not open after an earlier battle.
        (m_isbackformbattle, hasWon) = (false, false);
        if (FunctionOpenManager.Instance.checkandFlyTip(FunctionOpenDefine.FUNC_MIRROR, false)) send_mirror_rival_list_c2s();
    }

    /// <summary>Whether the arena is open and the player has fights left.</summary>
    public bool GetIsShowTip() => FunctionOpenManager.Instance.getFuncIsopen(FunctionOpenDefine.FUNC_MIRROR) && GetLeftAttackTimes() > 0;

    /// <summary>Starts a fight. Saves the displayed rivals, because the window shows them again after the fight.</summary>
    public void send_mirror_fight_c2s(byte index)
    {
        (m_lastfightindex, m_lastrivallist) = (index, m_currivallist);
        MirrorPacket.send_mirror_fight_c2s(index);
    }

    // Return from battle

    /// <param name="isWon">Whether the player fought this battle and won. False if the player only watched it.</param>
    public void BackFormBattle(bool isWon)
    {
        OpenMirrorListWnd();
        (m_isbackformbattle, hasWon) = (true, isWon);
    }

    public void BackTestFormBattle()
    {
        BackFormBattle(isWon: false);
        RankManager.Instance.send_rank_infos_c2s((byte)RankDefine.RankType.MIRROR);
    }

    /// <summary>Called when the arena window closes. Returns the player to the town if the window was opened after a battle.</summary>
    public void BackFromMirror()
    {
        if (m_isbackformbattle) WorldManager.Instance.ComeHome();
        (m_isbackformbattle, hasWon, m_lastrivallist, m_currivallist) = (false, false, null, null);
    }

    [ForScripts] public bool GetIsBackFormBattle() => m_isbackformbattle;
    public byte GetLastFightIndex() => m_lastfightindex;
    public mirror_rival_list_s2c? GetLastRivalList() => m_lastrivallist;

    /// <summary>Whether to celebrate a victory in the last fight. After a promotion, the list no longer contains the beaten rival to check.</summary>
    public bool GetLastMirrorWin(MirrorRivalListData data) =>
        hasWon && (data.p_type == (byte)MirrorListOpenType.GRADE_UP || data.p_rival_list.Find(rival => rival.p_index == m_lastfightindex)?.GetIsWin() == true);

    // Boxes

    /// <summary>Shows the box that was won in the last battle. Returns false if there is none.</summary>
    public bool DoOnOpenMirrorRewardWnd()
    {
        if (m_boxrewards is not { } held) return false;
        m_boxrewards = null;
        ShowBoxRewarsWnd(held);
        return true;
    }

    public static void ShowBoxRewarsWnd(mirror_box_rewards_s2c rewardmsg) => PopWindowManager.Instance.open(WndNameDefine.MIRROR_BOX_REWARD_WND, [rewardmsg]);
}
