using System.Numerics;

namespace Client;

/// <summary>A speciality: what it does now, and what its next level will do.</summary>
[Template("Tips/SpecialTips")]
public sealed partial class SpecialTips : BaseComponent, ITipPanel
{
    const int m_distance = 16, HeadHeight = 74;

    [Node("ClickArea")] Node clickArea;
    [Node("bg")] UISprite bg;
    [Node("bg/TopNode/icon")] UISprite iconSp;
    [Node("bg/TopNode/NameLb")] UILabel nameLb;
    [Node("bg/TopNode/LevelLb")] UILabel levelLb;
    [Node("bg/FirstNode")] Node firstNode;
    [Node("bg/FirstNode/DesLb")] UILabel firstLb;
    [Node("bg/SecondNode")] Node secondNode;
    [Node("bg/SecondNode/titleLb")] UILabel nextTitleLb;
    [Node("bg/SecondNode/DesLb")] UILabel nextLb;
    [Node("bg/FinallyNode")] Node finallyNode;
    [Node("bg/FinallyNode/DesLb")] UILabel finalLb;

    public Node GetTouchArea() => bg.Node;
    public float getWidth() => bg.Width;
    public float getHeight() => bg.Height;

    /// <param name="list">The speciality, the kind of hero or 0, and whether its level shows.</param>
    public void setData(object?[] list)
    {
        var (skill, protoid) = ((BaseSkillData)list[0]!, (int)list[1]!);
        var max = HeroUtil.getmaxskillbyHeroid(protoid, skill.m_skillId);
        (iconSp.SpriteName, nameLb.Text) = (skill.m_skill_icon, skill.m_skillname);
        levelLb.Node.Active = (bool)list[2]!;
        levelLb.Text = protoid == 0 ? Text("COMMON_LEVEL_DIAN_NUM_LB", skill.m_skilllevel) : Text("COMMON_LEVEL_DIAN_NUMMMAX_LB", skill.m_skilllevel, max);
        var isLast = skill.m_skilllevel > 0 && skill.m_skilllevel >= max;
        firstLb.Text = skill.m_skilllevel == 0 ? Text("SKILL_NOSTART_STR") : SpecialitySkills.EffectAt(skill.m_skillId, skill.m_skilllevel);
        nextTitleLb.Text = isLast ? Text("SKILL_MAXLEVEL_STR") : Text("SKILL_NEXTLEVEL_STR");
        nextLb.Text = isLast ? "" : SpecialitySkills.EffectAt(skill.m_skillId, skill.m_skilllevel + 1);
        LayOut(isLast);
    }

    protected override void onCreated()
    {
        base.onCreated();
        clickArea.OnClick(TipsManager.Instance.DirectCloseSpecialTips);
        finalLb.Text = Text("SKILL_SPECIALTIPS_STR");
    }

    static string Text(string key, params object?[] args) => LanguageManager.Instance.getLanStr(key, args);

    /// <summary>One part below the other; the plate grows with them.</summary>
    void LayOut(bool isLast)
    {
        var height = (float)(m_distance + HeadHeight);
        Put(firstNode, firstLb.Height);
        Put(secondNode, nextTitleLb.Height + (isLast ? 0 : nextLb.Height));
        Put(finallyNode, finalLb.Height);
        bg.Height = (int)height;

        void Put(Node part, float size)
        {
            part.LocalPosition = new Vector3(0, -height, 0);
            height += size + m_distance;
        }
    }
}
