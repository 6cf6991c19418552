namespace Client;

/// <summary>A tooltip about an errand's condition: the required skill and the effect.</summary>
[Template("Tips/SallyInfomationTips")]
public sealed partial class SallyInfomationTips : WoxComponent, ITipPanel
{
    const int Gap = 12, Padding = 24;

    [Node("ClickArea")] Node clickArea;
    [Node("bg")] UISprite bg;
    [Node("bg/skill")] Node skillnode;
    [Node("bg/skill/icon")] UISprite icon;
    [Node("bg/unknownnode")] Node unknownnode;
    [Node("bg/NameLb")] UILabel nameLb;
    [Node("bg/LevelLb")] UILabel levelLb;
    [Node("bg/DesLb")] UILabel desLb;
    [Node("bg/effectnode")] Node effectnode;
    [Node("bg/effectnode/effectLb")] UILabel effectLb;

    public void setData(SallyInfoVo sallyinfo)
    {
        var skill = sallyinfo.IsHidden ? null : sallyinfo.Skill;
        skillnode.Active = skill is not null;
        levelLb.Node.Active = skill is not null;
        unknownnode.Active = skill is null;
        nameLb.Text = skill?.m_skillname ?? Text("SALLY_STATUS_UNKNOW_STR");
        icon.SpriteName = skill?.m_skill_icon ?? "";
        levelLb.Text = Text("COMMON_NEED_LEVEL_STR", sallyinfo.p_level);
        desLb.Text = Text("SALLY_INFOMATION_TIP_STR");
        effectnode.LocalPosition = effectnode.LocalPosition with { Y = desLb.Node.LocalPosition.Y - desLb.Height - Gap };
        effectLb.Text = $"{sallyinfo.EffectName} {sallyinfo.EffectText}";
        bg.Height = (int)-effectnode.LocalPosition.Y + effectLb.Height + Padding;
    }

    protected override void onCreated() => clickArea.OnClick(TipsManager.Instance.DirectCloseSallyInfoTips);

    public Node GetTouchArea() => bg.Node;
    public float getWidth() => bg.Width;
    public float getHeight() => bg.Height;
}
