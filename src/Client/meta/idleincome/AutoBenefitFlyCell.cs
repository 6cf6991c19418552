namespace Client;

/// <summary>A boat of the crew with its hero.</summary>
[Template("AutoBenefit/FlyCell")]
public sealed partial class AutoBenefitFlyCell : RiverBoat
{
    const float FLY_LANDING_SCALE = 0.85f;

    static readonly string[] tones = ["tomato", "ember", "sky"];

    [Node("flyinfo")] Node m_flyinfo;
    [Node("flyinfo/heronode")] Node m_heronode;

    BaseHeroCell m_herocell = null!;

    protected override int Drop => 50;
    protected override float LandedScale => FLY_LANDING_SCALE;

    static AutoBenefitManager Crew => AutoBenefitManager.Instance;

    /// <summary>Creates the hero's portrait. Must be called before the first trip.</summary>
    public void SetHeroCellGo(Template tile)
    {
        m_herocell = tile.Create(m_heronode).Add<BaseHeroCell>();
        m_herocell.setButtomState(false);
        m_herocell.setTouchEnable(false);
    }

    /// <summary>Gives the boat a colour that differs from the others.</summary>
    /// <param name="number">The number of existing boats.</param>
    public void Paint(int number) => m_flySp.SpriteName = $"thing_boat_{tones[number % tones.Length]}";

    public AutoBenefitTimenodeVo? GetFlyData() => Trip as AutoBenefitTimenodeVo;

    public void SetFlyData(AutoBenefitTimenodeVo node)
    {
        m_flyinfo.Active = node.p_hero_protoid != 0;
        if (m_flyinfo.Active) m_herocell.SetData(new BaseData(node.p_hero_protoid, CreatureDefine.TYPE_PLAYER, 1));
        Begin(node);
    }

    protected override Times ReadTimes() => new(Crew.GetAutoFlyInTime(), Crew.GetAutoFlyTurnTime(), Crew.GetAutoFlyLandingTime(), Crew.GetAutoFlyStayTime());
}
