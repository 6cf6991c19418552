/*
 * Draws the level, the score and the progress bar from LinkageManager's data. onCreated sets the
 * texts that stay the same and subscribes UpdateLevel to two events, since score and level change
 * in separate messages. UpdateLevel then reads the manager again, and shows either the bar or,
 * from the last level on, the panel about gold.
 */
using static Client.Event;

namespace Client;

/// <summary>Shows the player's level in the pass event, and the score that is needed for the next level.</summary>
[Template("Linkage/PassLevel")]
public sealed partial class LinkageLevelInfo : WoxComponent
{
    [Node("bg/Label")] UILabel m_levelLb;
    [Node("UplevelNode")] Node m_uplevelNode;
    [Node("UplevelNode/level/Label")] UILabel m_nextLb;
    [Node("UplevelNode/ExpBgBtn")] UIProgressBar m_expBar;
    [Node("UplevelNode/ExpLb")] UILabel m_expLb;
    [Node("MaxLevelupNode")] Node m_maxNode;
    [Node("MaxLevelupNode/TitleLb{1..3}")] UILabel[] m_maxLbs;

    protected override void onCreated()
    {
        m_nextLb.Text = Text("LINKAGE_LEVEL_STR");
        m_maxLbs[0].Text = Text("LINKAGE_MAXDES1_STR");
        m_maxLbs[2].Text = Text("LINKAGE_MAXDES3_STR", LinkageCommonData.Value(LinkageCommonData.MAXLEVEEXP), LinkageCommonData.Value(LinkageCommonData.MAXLEVELGOLD));
        Subscribe(UpdateLevel, LINKAGE_UPLEVEL, LINKAGE_UPDATESCORE);
    }

    public void UpdateLevel()
    {
        var pass = LinkageManager.Instance.getData();
        m_levelLb.Text = pass.p_level.ToString(CultureInfo.InvariantCulture);
        m_maxLbs[1].Text = Text("LINKAGE_SCORE_STR", NumberTexts.Of(pass.p_score));
        m_maxNode.Active = pass.p_level >= LinkageManager.MaxLevel;
        m_uplevelNode.Active = !m_maxNode.Active;
        // The division below needs a positive exp, so the bar keeps its old value if the level has
        // no such row. With a score of 30 and an exp of 120, the cast gives 0.25, where an integer
        // division would give 0.
        if (m_maxNode.Active || linkage_level_proto.Instance.FindById(pass.p_level) is not { exp: > 0 } row) return;
        m_expBar.Value = (float)pass.p_score / row.exp;
        m_expLb.Text = Text("COMMON_FENHAO_STR", NumberTexts.Of(pass.p_score), NumberTexts.Of(row.exp));
    }
}
