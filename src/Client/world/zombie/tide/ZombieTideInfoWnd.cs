namespace Client;

/// <summary>Shows a zombie group in the town: its leader, its remaining strength and its rewards.</summary>
public sealed partial class ZombieTideInfoWnd : BaseWnd
{
    const int CellWidth = 134, PrizesInRow = 4;
    [Argument] ZombieTideRemainsPointVo m_data;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("shownode/closeBtn")] Node closeBtn;
    [Node("shownode/leftnode/monstertex")] Node monstertex;
    [Node("shownode/leftnode/foesLb")] UILabel foesLb;
    [Node("shownode/rightnode/lefthp/titlebgsp/titleLb")] UILabel hpTitleLb;
    [Node("shownode/rightnode/lefthp/hpbgsp/hpbar")] UIProgressBar hpbar;
    [Node("shownode/rightnode/lefthp/hpbgsp/hpnameLb")] UILabel hpnameLb;
    [Node("shownode/rightnode/lefthp/hpbgsp/hppercentLb")] UILabel hppercentLb;
    [Node("shownode/rightnode/reward/titlebgsp/titleLb")] UILabel rewardTitleLb;
    [Node("shownode/rightnode/reward/rewardpos")] Node rewardpos;
    [Node("shownode/rightnode/action/attack/Btn")] Node attackBtn;
    [Node("shownode/rightnode/action/drive/Btn")] Node driveBtn;

    RotateModel m_model = null!;
    System.Numerics.Vector3 m_prizescale;

    protected override void init()
    {
        m_closeBtn = closeBtn;
        m_prizescale = rewardpos.LocalScale;
        m_model = monstertex.GetOrAdd<RotateModel>();
        m_model.p_needHeadFace = false;
    }

    protected override void initFixLb() => hpnameLb.Text = Text($"Attr_Key_{AttrKeyDefine.ATTR_HPMAX}");

    protected override void registEvent()
    {
        attackBtn.OnClick(() => ZombieTideManager.Instance.send_zombie_tide_attack_c2s(m_data.p_id));
        driveBtn.OnClick(() => ZombieTideManager.Instance.send_zombie_tide_drive_c2s(m_data.p_id));
    }

    protected override void initWnd()
    {
        var row = zombie_tide_group_proto.Instance.FindById(m_data.p_groupid);
        var stage = WatchRows.StageOfGroup(m_data.p_groupid);
        foesLb.Text = $"{StageLeader.LevelText(stage)} (×{battle_outpost_proto.Instance.FindById(stage)?.monsternum ?? 0})";
        hpTitleLb.Text = Text(m_data.IsDangerous ? $"OUTPOST_TYPE_DIFFICULTY_{ModeStages.DangerousStage}" : "ZOMBIETIDE_INFO_HP_TITLE_STR");
        rewardTitleLb.Text = Text(m_data.IsDangerous ? "ZOMBIETIDE_INFO_PRIZE_STR" : "COMMON_REWARD_PRE_STR");
        m_model.setDataWithRateType(row?.showresId ?? 0, ModelDefine.ModelShowRateType.MONSTER, null);
        (hpbar.Value, hppercentLb.Text) = (m_data.p_hp_permillage / (float)Units.PerMille, GameUtils.getPercentNumShow(m_data.p_hp_permillage));
        foreach (var old in rewardpos.Children.ToArray()) old.Destroy();
        var prize = ItemRow.Items(m_data.Prize);
        rewardpos.LocalScale = m_prizescale * Math.Min(1, PrizesInRow / (float)Math.Max(1, prize.Count));
        ItemRow.Show(prize, itemCell, rewardpos, (0, CellWidth), hasCounts: m_data.IsDangerous);
    }
}
