namespace Client;

// From close by: the camera shows a cast, and whoever has no part in it leaves the picture.
public sealed partial class BattleBaseController
{
    const int Thousand = 1000;

    readonly List<int> m_hasusedskillId = [];
    bool m_isshowskillcloseup;

    /// <summary>The first cast of each skill always, later ones by luck and by how well they hit. These dice are the picture's own.</summary>
    void SetIsNeedSkillCloseUp()
    {
        m_isshowskillcloseup = false;
        var skill = m_skill!.p_skillProto;
        if (!GetIsNeedSkillCloseUp()) return;
        if (!m_hasusedskillId.Contains(skill.m_skillId))
        {
            m_hasusedskillId.Add(skill.m_skillId);
            m_isshowskillcloseup = true;
            return;
        }
        getResultCritAndTotalNum(out var critical, out var all);
        m_isshowskillcloseup = skill.IsAttackSkill && critical > 0 && GameUtils.getRandom(Thousand) < critical * Thousand / all || GameUtils.getRandom(Thousand) < BattleManager.Instance.P_SkillCloseUpRate;
    }
}
