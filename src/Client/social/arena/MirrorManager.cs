namespace Client;

/// <summary>The arena: fights against the teams that other players have left there, one at a time.</summary>
public sealed partial class MirrorManager : BaseManager<MirrorManager>
{
    readonly MirrorPacket m_packet;
    readonly MirrorData m_data = new();

    /// <summary>The player comes from a battle, and whoever closes the arena takes him home.</summary>
    bool m_isbackformbattle;
    /// <summary>He has won it, and nobody has congratulated him yet.</summary>
    bool hasWon;
    /// <summary>What came while a battle was on.</summary>
    mirror_box_rewards_s2c? m_boxrewards;
    byte m_lastfightindex;
    mirror_rival_list_s2c? m_lastrivallist;
    mirror_rival_list_s2c? m_currivallist;

    public MirrorManager()
    {
        m_packet = new MirrorPacket(this);
        ExploreManager.Instance.SetDoor(ExploreDefine.CHALLENGE_TYPE.MIRROR, new(OpenMirrorListWnd) { Function = FunctionOpenDefine.FUNC_MIRROR });
        regist<MirrorWnd>(WndNameDefine.MIRROR_WND);
        regist<MirrorFightWnd>(WndNameDefine.MIRROR_FIGHT_WND);
        regist<MirrorRewardWnd>(WndNameDefine.MIRROR_REWARD_WND);
        regist<CommonShopWnd>(WndNameDefine.COMMON_SHOP_WND);
        regist<MirrorBoxRewardWnd>(WndNameDefine.MIRROR_BOX_REWARD_WND);
        regist<MirrorGradeWnd>(WndNameDefine.MIRROR_GRADE_WND);
        regist<MirrorRankWnd>(WndNameDefine.MIRROR_RANK_WND);
        MallManager.Instance.SetShelf(MallType.HONOR, ResourceTypeDefine.HONOR, FunctionOpenDefine.FUNC_MIRROR, static () => mirror_mall_proto.Instance._table.Select(static row => new MallVo(row)),
            Event.MIRROR_MALL_BOUGHE_UPDATE, Event.MIRROR_MALL_REFRESH_ALL);
        var duel = new MirrorBattle(this);
        BattleManager.Instance.SetMode(BattleManager.BattleType.MIRROR, duel);
        BattleManager.Instance.SetMode(BattleManager.BattleType.TEST_MIRROR, duel);
    }

    /// <summary>The player wants to see whom he can fight: the window opens with the answer.</summary>
    public void OpenMirrorListWnd()
    {
        // An earlier way back may have ended elsewhere.
        (m_isbackformbattle, hasWon) = (false, false);
        if (FunctionOpenManager.Instance.checkandFlyTip(FunctionOpenDefine.FUNC_MIRROR, false)) send_mirror_rival_list_c2s();
    }

    /// <summary>The arena is open and fights are left.</summary>
    public bool GetIsShowTip() => FunctionOpenManager.Instance.getFuncIsopen(FunctionOpenDefine.FUNC_MIRROR) && GetLeftAttackTimes() > 0;

    /// <summary>What will be shown again after the fight is what the player sees now.</summary>
    public void send_mirror_fight_c2s(byte index)
    {
        (m_lastfightindex, m_lastrivallist) = (index, m_currivallist);
        MirrorPacket.send_mirror_fight_c2s(index);
    }

    // The way back

    /// <param name="isWon">The player has fought himself, and won.</param>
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

    /// <summary>The arena has been closed.</summary>
    public void BackFromMirror()
    {
        if (m_isbackformbattle) WorldManager.Instance.ComeHome();
        (m_isbackformbattle, hasWon, m_lastrivallist, m_currivallist) = (false, false, null, null);
    }

    [ForScripts] public bool GetIsBackFormBattle() => m_isbackformbattle;
    public byte GetLastFightIndex() => m_lastfightindex;
    public mirror_rival_list_s2c? GetLastRivalList() => m_lastrivallist;

    /// <summary>The list shows the victory from which the player comes. After a rise it is a new one.</summary>
    public bool GetLastMirrorWin(MirrorRivalListData data) =>
        hasWon && (data.p_type == (byte)MirrorListOpenType.GRADE_UP || data.p_rival_list.Find(rival => rival.p_index == m_lastfightindex)?.GetIsWin() == true);

    // Boxes

    /// <summary>Shows the box that was won in the last battle, if there is one.</summary>
    public bool DoOnOpenMirrorRewardWnd()
    {
        if (m_boxrewards is not { } held) return false;
        m_boxrewards = null;
        ShowBoxRewarsWnd(held);
        return true;
    }

    public static void ShowBoxRewarsWnd(mirror_box_rewards_s2c rewardmsg) => PopWindowManager.Instance.open(WndNameDefine.MIRROR_BOX_REWARD_WND, [rewardmsg]);
}
