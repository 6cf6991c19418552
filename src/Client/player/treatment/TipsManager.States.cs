namespace Client;

// Tips about the states of wounded heroes.
public sealed partial class TipsManager
{
    readonly TipSlot<UnusualItenTips> m_unusualItemTips = new("Tips/UnusualItenTips", ui => ui.tipsLayer);
    readonly TipSlot<UnusualStateTips> m_unusualTips = new("Tips/UnusualStateTips", ui => ui.tipsLayer);

    public void DirectOpenUnusualItemTips(BaseSkillData skilldata, Vector3 tagpos, int posx, int posy) => m_unusualItemTips.Open(panel =>
    {
        panel.setData(skilldata);
        Place(panel, tagpos, 10, 10, posy);
    });

    public void DirectCloseUnusualItemTips() => m_unusualItemTips.Close();

    /// <summary>The fixed vertical position of the list of states. Only its horizontal position depends on where the player touched.</summary>
    const float NormalUNusualY = 200;

    public void DirectOpenUnusualStateTips(List<BaseSkillData> skilllist, Vector3 tagpos, int posx, int posy) => m_unusualTips.OpenOrUpdate(panel =>
    {
        panel.setData(skilllist);
        Place(panel, tagpos, 60, 60, posy);
        var ground = panel.GetTouchArea();
        ground.LocalPosition = new Vector3(ground.LocalPosition.X, NormalUNusualY, 0);
    });

    public void DirectCloseUnusualStateTips() => m_unusualTips.Close();
}
