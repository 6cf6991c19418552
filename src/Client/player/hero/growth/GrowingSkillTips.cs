namespace Client;

/// <summary>A tip about a skill that can gain levels. Shows its current effect, the effect of the next level, and how to reach that level.</summary>
public abstract partial class GrowingSkillTips : BaseComponent, ITipPanel
{
    const int m_distance = 16, HeadHeight = 74;

    [Node("ClickArea")] Node clickArea;
    [Node("bg")] UISprite bg;
    [Node("bg/TopNode/icon")] UISprite iconSp;
    [Node("bg/TopNode/NameLb")] UILabel nameLb;
    [Node("bg/TopNode/LevelLb")] protected UILabel levelLb;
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

    protected abstract void Close();

    /// <param name="next">The title and the text for the next level, or null if there is none.</param>
    /// <param name="road">A text that says how the skill gains levels, or null if it cannot.</param>
    protected void Show(BaseSkillData skill, string level, (string Title, string Text)? next, string? road)
    {
        iconSp.SpriteName = skill.m_skill_icon;
        nameLb.Text = skill.m_skillname;
        levelLb.Text = level;
        firstLb.Text = skill.m_skilllevel == 0 ? Text("SKILL_NOSTART_STR") : SpecialitySkills.EffectAt(skill.m_skillId, skill.m_skilllevel);
        (nextTitleLb.Text, nextLb.Text) = next ?? ("", "");
        finalLb.Text = road ?? "";
        var height = (float)(m_distance + HeadHeight);
        Put(firstNode, true, firstLb.Height);
        Put(secondNode, next is not null, nextTitleLb.Height + (nextLb.Text.Length > 0 ? nextLb.Height : 0));
        Put(finallyNode, road is not null, finalLb.Height);
        bg.Height = (int)height;

        // Places a part below the previous ones. A visible part increases the height of the background.
        void Put(Node part, bool isShown, float size)
        {
            part.Active = isShown;
            part.LocalPosition = new Vector3(0, -height, 0);
            if (isShown) height += size + m_distance;
        }
    }

    protected override void onCreated() => clickArea.OnClick(Close);
}
