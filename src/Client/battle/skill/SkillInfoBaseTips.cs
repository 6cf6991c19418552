namespace Client;

/// <summary>Explains a skill next to its icon. The background grows with the text, and a tap anywhere closes the tip.</summary>
public sealed partial class SkillInfoBaseTips : WoxComponent, ITipPanel
{
    const int Padding = 24;

    [Node] Node ClickArea;
    [Node] UISprite bgsp;
    [Node("bgsp/nameLb")] UILabel nameLb;
    [Node("bgsp/detailLb")] UILabel detailLb;

    public void SetData(int skillId)
    {
        var skill = BaseSkillData.createSkillProtoData(skillId, 1);
        (nameLb.Text, detailLb.Text) = (skill.m_skillname, skill.m_skillEffectDesc);
        bgsp.Height = (int)-detailLb.Node.LocalPosition.Y + detailLb.Height + Padding;
    }

    public Node GetTouchArea() => bgsp.Node;
    public float getWidth() => bgsp.Width;
    public float getHeight() => bgsp.Height;

    protected override void onCreated() => ClickArea.OnClick(TipsManager.Instance.DirectCloseSkillBaseInfoTips);
}
