namespace Client;

public sealed partial class TipsManager
{
    readonly TipSlot<SkillInfoBaseTips> m_skillbaseTip = new("Tips/SkillInfoBaseTips", ui => ui.tipsLayer);

    public void DirectOpenSkillInfoTips(int skillId, Vector3 tagpos, int posx, int posy) => m_skillbaseTip.OpenOrUpdate(panel =>
    {
        panel.SetData(skillId);
        Place(panel, tagpos, posx, posy, 0);
    });

    public void DirectCloseSkillBaseInfoTips()
    {
        if (m_skillbaseTip.Close()) Event.CLOSE_SKILLBASEINFO_TIP.Publish();
    }
}
