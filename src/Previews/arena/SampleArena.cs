namespace StandIn;

/// <summary>Prepares the windows of the arena and the leaderboards, for a player with some victories.</summary>
public sealed class SampleArena : IWindowSetup
{
    public bool CanOpen(string window) => window is WndNameDefine.RANK_PLACE_WND or WndNameDefine.MIRROR_WND or WndNameDefine.MIRROR_FIGHT_WND or WndNameDefine.MIRROR_RANK_WND
        or WndNameDefine.MIRROR_GRADE_WND or WndNameDefine.MIRROR_BOX_REWARD_WND;

    public void Prepare(Role role)
    {
        var progress = role.State<ArenaProgress>();
        progress.Grade = 3;
        progress.GradeWins = 6;
        progress.TotalWins = 31;
        progress.FightsLeft = 7;
        progress.Day = role.Game.Today;
    }

    public void Open(StandInHost host, string window, string arguments)
    {
        if (window is WndNameDefine.MIRROR_RANK_WND or WndNameDefine.RANK_PLACE_WND)
            RankManager.Instance.send_rank_infos_c2s(byte.TryParse(arguments, out var type) ? type
                : (byte)(window == WndNameDefine.MIRROR_RANK_WND ? RankDefine.RankType.MIRROR : RankDefine.RankType.ACHIEVE_POINT));
        else if (window == WndNameDefine.MIRROR_GRADE_WND) PopWindowManager.Instance.open(window);
        else if (window == WndNameDefine.MIRROR_BOX_REWARD_WND)
            MirrorManager.ShowBoxRewarsWnd(new mirror_box_rewards_s2c((byte)(arguments == "rise" ? 2 : 3), 8,
            [new rw(ResourceTypeDefine.GOLD, 60, 0), new rw(Things.TavernTicket, 2, 0), new rw(Things.BlankPage, 1, 0)]));
        else MirrorManager.Instance.OpenMirrorListWnd();
    }

    public bool Advance(string window, string arguments)
    {
        var windows = PopWindowManager.Instance;
        if (window != WndNameDefine.MIRROR_FIGHT_WND || windows.isOpen(window)) return windows.IsFullyOpen(window);
        var rival = windows.getWndByname(WndNameDefine.MIRROR_WND)?.Node.GetAll<MirrorRoleCell>().FirstOrDefault(static cell => cell.CanBeFought);
        if (rival?.GetData() is MirrorRivalVo data) windows.open(window, [data]);
        return false;
    }
}
