namespace Client;

/// <summary>The big one stands before the wall: wait, or go and see.</summary>
public sealed partial class ZombieBossComingWnd : BaseWnd
{
    [Node("infonode/infoLb")] UILabel infoLb;
    [Node("infonode/warn/warnLb")] UILabel warnLb;
    [Node("infonode/broken/brokenLb")] UILabel brokenLb;
    [Node("infonode/waitBtn")] Node waitBtn;
    [Node("infonode/guardbtn")] Node guardbtn;

    protected override void initFixLb() => infoLb.Text = SiegeWords.Boss;

    protected override void registEvent()
    {
        base.registEvent();
        waitBtn.OnClick(() => CloseWnd(true));
        guardbtn.OnClick(() =>
        {
            CloseWnd(true);
            ZombieBossManager.Instance.send_zombie_boss_query_info_c2s();
        });
    }

    /// <summary>A tap beside it counts only once it has been seen.</summary>
    protected override void initWnd()
    {
        canClose = false;
        // What was swept up last would fly across the words.
        FlyWordManager.Instance.StopFlyObjectEffect();
        warnLb.Text = Text("ZOMBIETIDE_BOSSWARN_TIP_STR", ServerDataTimeManager.Instance.formatTime("HH:mm", ZombieBossManager.Instance.BossLeavesAt));
        brokenLb.Text = SiegeWords.Losses;
        Node.GetOrAdd<QorPlayAnimtion>().PlayAndReset(nameof(ZombieBossComingWnd), () => canClose = true);
    }
}
