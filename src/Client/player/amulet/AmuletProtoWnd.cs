/*
 * Draws a kind of amulet from its table row: picture and name first, then the main skill. Without
 * a row nothing is filled in, and without a skill the method stops after the name.
 */
namespace Client;

/// <summary>Shows the image and the main skill of a kind of amulet.</summary>
public sealed partial class AmuletProtoWnd() : AmuletFramedWnd("MainUI_AMULET_STR")
{
    [Node("amulettex")] Node amulettex;
    [Node("NameBg/NameLb")] UILabel m_nameLb;
    [Node("SkillNode/Cell")] Node m_skillCell;
    [Node("SkillNode/NameLb")] UILabel m_skillnameLb;
    [Node("SkillNode/LevelLb")] UILabel m_skilllevelLb;
    [Node("SkillNode/DesLb")] UILabel m_skilldesLb;

    protected override void initWnd()
    {
        if (Row is not { } row) return;
        ShowPicture(amulettex);
        m_nameLb.Text = Text("AMULETPROTO_STR", Text(row.firstname));
        if (AmuletManager.MainSkillOf(row) is not { } skill) return;
        var cell = m_skillCell.GetOrAdd<AmuletSkillCell>();
        // The highest level is kept for the tip that a tap opens. Index -1 and the null item keep
        // the cell from reacting to item updates.
        cell.setAmuletdata(AmuletDefance.MAXMAINSKILL, -1, null);
        cell.SetData(skill);
        (m_skillnameLb.Text, m_skilldesLb.Text) = (skill.m_skillname, skill.m_skillEffectDesc);
        m_skilllevelLb.Text = Text("COMMON_LEVEL_DIAN_NUMMMAX_LB", skill.m_skilllevel, AmuletDefance.MAXMAINSKILL);
    }
}
