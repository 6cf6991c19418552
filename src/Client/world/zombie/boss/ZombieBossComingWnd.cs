namespace Client;

/// <summary>The big one stands before the wall: wait, or go and see.</summary>
public sealed partial class ZombieBossComingWnd : BaseWnd
{
    [Node("infonode/infoLb")] UILabel infoLb;
    [Node("infonode/warn/warnLb")] UILabel warnLb;
    [Node("infonode/broken/brokenLb")] UILabel brokenLb;
    [Node("infonode/broken/wellSp")] Node broken;
    [Node("infonode/broken/goSp")] Node goSp;
    [Node("infonode/waitBtn")] Node waitBtn;
    [Node("infonode/guardbtn")] Node guardbtn;

    protected override void initFixLb() => infoLb.Text = SiegeTexts.Boss;

    protected override void registEvent()
    {
        base.registEvent();
        waitBtn.OnClick(() =>
        {
            if (canClose) CloseWnd(true);
        });
        broken.OnClick(GoToDamage);
        guardbtn.OnClick(() =>
        {
            CloseWnd(true);
            ZombieBossManager.Instance.send_zombie_boss_query_info_c2s();
        });
    }

    /// <summary>Whoever still sweeps the town sends it away only once he has seen it: the boss leaves with a prize.</summary>
    protected override void initWnd()
    {
        canClose = false;
        // What was swept up last would fly across the words.
        FlyWordManager.Instance.StopFlyObjectEffect();
        warnLb.Text = Text("ZOMBIETIDE_BOSSWARN_TIP_STR", ServerDataTimeManager.Instance.formatTime("HH:mm", ZombieBossManager.Instance.BossLeavesAt));
        (brokenLb.Text, goSp.Active) = (SiegeTexts.Losses, SiegeTexts.Hurt.Count > 0);
        broken.Get<HitBox>()?.Enabled = goSp.Active;
        Node.GetOrAdd<QorPlayAnimtion>().PlayAndReset(nameof(ZombieBossComingWnd), () => canClose = true);
    }

    /// <summary>The buttons of a damaged building offer to mend it.</summary>
    void GoToDamage()
    {
        if (!canClose || SiegeTexts.Hurt.FirstOrDefault() is not { } building) return;
        CloseWnd(true);
        BuildingCityManager.Instance.SetFocusToBuilding(building, choose: true, needlock: true, null);
    }
}
