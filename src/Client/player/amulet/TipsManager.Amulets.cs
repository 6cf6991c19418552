/*
 * Opens and closes the amulet skill tip through one slot. The panel gets its data before it is
 * placed at the tapped cell's position.
 */
namespace Client;

public sealed partial class TipsManager
{
    readonly TipSlot<AmuletSkillTips> m_amuletTips = new("Tips/AmuletSkillTips", ui => ui.tipsLayer);

    public void DirectOpenAmuletSkillTips(BaseSkillData skill, int maxlevel, Vector3 tagpos, int index, bool showlevel, int posx, int posy) =>
        m_amuletTips.Open(panel =>
        {
            panel.setData([skill, maxlevel, index]);
            Place(panel, tagpos, 50, 50, posy);
        });

    public void DirectCloseAmuletSkillTips() => m_amuletTips.Close();
}
