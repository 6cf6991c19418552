/*
 * Looks up amulets by main skill, and gives an empty icon name when a team's skill matches no row.
 */
namespace Client;

static class BattleAmulet
{
    public static amulet_protoItem? FindBySkill(int skillId) => amulet_proto.Instance._table.FirstOrDefault(row => row.mainskill == skillId);

    public static string IconOf(BattleTeamInfo team) =>
        FindBySkill(team.p_summoner.GetAmuletSkill()?.p_skillProto.m_skillId ?? 0) is { } row ? AmuletManager.Instance.getAmuleteMainSkillIcon(row.Number) : "";
}
