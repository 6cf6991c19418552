namespace Client;

public class BaseEnemyCellVo
{
    /// <param name="features">The skill IDs of the enemy's traits. The constructor sorts this list and keeps it, instead of making a copy.</param>
    public BaseEnemyCellVo(int monsterprotoid, List<int> features)
    {
        (p_protoid, p_features) = (monsterprotoid, features);
        features.Sort(CompareFeature);
    }

    /// <summary>The enemy's ID in creature_proto.</summary>
    public int p_protoid { get; }
    /// <summary>The skill IDs of the enemy's traits, with the highest ID first.</summary>
    public List<int> p_features { get; }

    creature_protoItem? Row => creature_proto.Instance.FindById(p_protoid);

    public static int CompareFeature(int onefeatureId, int twofeatureId) => twofeatureId.CompareTo(onefeatureId);

    public virtual int GetModelResId() => Row?.modelid ?? 0;

    public virtual bool GetIsBoss() => Row?.type == CreatureDefine.TYPE_BOSS;
}

[Template("BaseHero/BassEnemycell")]
public sealed partial class BaseEnemyCell : NewQorBaseCell<BaseEnemyCellVo>
{
    public Action<BaseEnemyCellVo>? p_chooseFunc;

    [Node("bosstag")] Node m_bosstag;
    [Node("headpos/bgsp")] Node m_bgSp;
    [Node("headpos/bgsp/iconsp")] UISprite m_iconSp;
    [Node("specialpos")] Node m_specialform;
    [Node("specialpos/SpecialCell")] Node m_specialGo;

    FeatureRow features = null!;

    protected override void initCell()
    {
        RoleUtil.setIconByModelResId(m_iconSp, m_data.GetModelResId());
        m_bosstag.Active = m_data.GetIsBoss();
        features.Show(m_data.p_features, first: 1);
    }

    protected override void onCreated()
    {
        features = new FeatureRow(m_specialform, m_specialGo);
        m_bgSp.Add<QorDragScrollView>();
        m_bgSp.OnClick(() =>
        {
            if (m_data is not null) p_chooseFunc?.Invoke(m_data);
        });
    }
}
