/*
 * Opens the speciality tip on the tips layer and closes it again.
 */
namespace Client;

public sealed partial class TipsManager
{
    readonly TipSlot<SpecialTips> m_specialTips = new("Tips/SpecialTips", ui => ui.tipsLayer);

    public void DirectOpenSpecialTips(BaseSkillData skill, int protoid, Vector3 tagpos, bool showlevel, int posx, int posy) =>
        m_specialTips.Open(panel =>
        {
            // The order must match the casts in SpecialTips.setData, which reads by position.
            panel.setData([skill, protoid, showlevel]);
            Place(panel, tagpos, 50, 50, posy);
        });

    public void DirectCloseSpecialTips() => m_specialTips.Close();
}
