namespace Client;

/// <summary>Requests leaderboards from the server. The response opens the window that shows them.</summary>
public sealed partial class RankManager : BaseManager<RankManager>
{
    public RankManager()
    {
        regist<PlaceWnd>(WndNameDefine.RANK_PLACE_WND);
    }

    /// <summary>Opens the expedition's leaderboard for the highest difficulty that the player has reached.</summary>
    public void openExpenditionRank() =>
        send_rank_infos_c2s((byte)(Math.Max(1, (int)ExpeditionManager.Instance.GetMaxDifficulty()) + (int)RankDefine.RankType.COLLECT_RATE));

    public void recv_rank_infos_s2c(rank_infos_s2c msg) =>
        PopWindowManager.Instance.open(msg.type == (byte)RankDefine.RankType.MIRROR ? WndNameDefine.MIRROR_RANK_WND : WndNameDefine.RANK_PLACE_WND, [new RankInfoData(msg)]);
}
