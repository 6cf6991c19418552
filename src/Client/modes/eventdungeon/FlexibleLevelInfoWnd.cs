/*
 * Fills the page of one site from its table row. OnArguments must find the row first, because the
 * rewards, the texts and the cost are all read from it. The challenge button goes through
 * FlexibleManager, which notes the site before it sends the request.
 */
namespace Client;

/// <summary>The page of a site in the event dungeon. The page also describes how the site affects the battle.</summary>
public sealed partial class FlexibleLevelInfoWnd : LevelPageWnd
{
    [Argument] int m_levelId;
    [Node("bgtexture")] Node bgtexture;
    [Node("leftbottom/qiunode/focuenode/levelnode/infonode/levelLb")] UILabel levelLb;
    [Node("leftbottom/qiunode/focuenode/levelnode/infonode/namestrLb")] UILabel namestrLb;
    [Node("leftbottom/qiunode/focuenode/levelnode/infonode/nameLb")] UILabel nameLb;
    [Node("leftbottom/qiunode/focuenode/levelnode/infonode/desLb")] UILabel desLb;
    [Node("infonode/challengeBtn/cost/costressp")] Node costressp;
    [Node("infonode/challengeBtn/cost/costLb")] PriceLabel costLb;

    /// <summary>
    /// Null until OnArguments has run; afterwards it is never null, so the other methods read it
    /// without a check.
    /// </summary>
    flexible_ins_site_protoItem m_levelprotodata = null!;

    protected override List<IntegerList> Rewards => m_levelprotodata.dropIds;

    /// <summary>
    /// An unknown ID stops here with an exception, before anything is drawn from a missing row.
    /// </summary>
    protected override void OnArguments() =>
        m_levelprotodata = flexible_ins_site_proto.Instance.FindById(m_levelId) ?? throw new InvalidDataException($"There is no site {m_levelId}");

    protected override void initWithOutLoad()
    {
        levelLb.Text = Text(m_levelprotodata.name);
        var skill = BaseSkillData.createSkillProtoData(m_levelprotodata.skillId, 1);
        (nameLb.Text, desLb.Text) = (skill.m_skillname, skill.m_skillEffectDesc);
        // The image follows the difficulty of this site, not the one selected on the map.
        bgtexture.GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(FlexibleManager.Instance.GetBgTexPathByDifficulty(m_levelprotodata.difficulty), null);
        costressp.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.PHYSICAL, 0, true);
        costLb.Show(ResourceTypeDefine.PHYSICAL, m_levelprotodata.cost_phy);
        // The title is the activity's name, found from the site through its map row.
        // GetActIdByLevelId gives 0 if there is no such row.
        m_baseWndTitle!.setTitle(Text(activity_proto.Instance.FindById(FlexibleManager.Instance.GetActIdByLevelId(m_levelId))?.name_key));
    }

    protected override object? Subject => m_levelId;

    protected override void OnClickChallenge() => FlexibleManager.Instance.send_flexible_ins_fight_c2s(m_levelId);
}
