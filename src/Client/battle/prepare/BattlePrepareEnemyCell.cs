namespace Client;

[Template("Battle/Prepare/BattleEnemycell")]
public sealed partial class BattlePrepareEnemyCell : NewQorBaseCell<BattlePrepareFeatureVo>
{
    public const float ENEMY_UNBOSS_SCALE = 0.75f;
    public const int ENEMY_CELL_WIFTH = 126;
    public const int ENEMY_SMALL_CELL_WIFTH = 88;

    public Action<BattlePrepareFeatureVo>? p_chooseFunc;

    [Node("bosstag")] Node m_bosstag;
    [Node("headpos")] Node m_headpos;
    [Node("headpos/bgsp")] UISprite m_bgSp;
    [Node("headpos/bgsp/iconsp")] UISprite m_iconSp;
    [Node("specialpos")] Node m_specialform;
    [Node("specialpos/SpecialCell")] Node m_specialGo;
    [Node("hp")] Node m_hpform;
    [Node("hp/bgsp")] UIProgressBar m_hpbar;

    FeatureRow features = null!;

    public override int GetContentWidth() => m_data?.GetIsBoss() == true ? ENEMY_CELL_WIFTH : ENEMY_SMALL_CELL_WIFTH;

    protected override void initCell()
    {
        RoleUtil.setIconByModelResId(m_iconSp, m_data.GetModelResId());
        var scale = m_data.GetIsBoss() ? 1 : ENEMY_UNBOSS_SCALE;
        m_bosstag.Active = m_data.GetIsBoss();
        m_headpos.LocalScale = m_hpform.LocalScale = new Vector3(scale);
        m_specialform.LocalPosition = m_specialform.LocalPosition with { X = scale * m_bgSp.Width / 2 };
        m_hpform.Active = m_data.GetIsNeedShowHp();
        if (m_data.GetIsNeedShowHp()) m_hpbar.Value = (float)m_data.p_hp / m_data.p_hp_max;
        features.Show(m_data.p_features, first: 0);
    }

    protected override void onCreated()
    {
        features = new FeatureRow(m_specialform, m_specialGo);
        m_bgSp.Node.OnClick(() =>
        {
            if (m_data is not null) p_chooseFunc?.Invoke(m_data);
        });
    }
}
