namespace Client;

/// <summary>Announces a boss outside the town's wall. The player can look at the boss now or later.</summary>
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
        waitBtn.OnClick(() =>
        {
            if (canClose) CloseWnd(true);
        });
        broken.OnClick(GoToDamagedBuilding);
        guardbtn.OnClick(() =>
        {
            CloseWnd(true);
            ZombieBossManager.Instance.send_zombie_boss_query_info_c2s();
        });
    }

    /// <summary>
    /// Prevents the player from closing the window before its animation has ended. The player may still be tapping zombies and could close it by
    /// accident.
    /// </summary>
    protected override void initWnd()
    {
        canClose = false;
        // Removes flying reward icons, since they would cover the window's text.
        FlyWordManager.Instance.StopFlyObjectEffect();
        warnLb.Text = Text("ZOMBIETIDE_BOSSWARN_TIP_STR", ServerDataTimeManager.Instance.formatTime("HH:mm", ZombieBossManager.Instance.BossLeavesAt));
        (brokenLb.Text, goSp.Active) = (SiegeTexts.Losses, SiegeTexts.DamagedBuildings.Count > 0);
        broken.Get<HitBox>()?.Enabled = goSp.Active;
        Node.GetOrAdd<QorPlayAnimtion>().PlayAndReset(nameof(ZombieBossComingWnd), () => canClose = true);
    }

    /// <summary>Selects a damaged building in the town, so that its buttons offer the repair.</summary>
    void GoToDamagedBuilding()
    {
        if (!canClose || SiegeTexts.DamagedBuildings.FirstOrDefault() is not { } building) return;
        CloseWnd(true);
        BuildingCityManager.Instance.SetFocusToBuilding(building, choose: true, needlock: true, null);
    }
}
