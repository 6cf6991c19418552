using Client.Tests.Assets;

namespace Client.Tests.Battle;

static class BattleWindows
{
    [Opens(WndNameDefine.BATTLE_HERO_DEAD_WND)]
    static object?[] FallenHeroes() => [50101];

    [Opens(WndNameDefine.BATTLE_WAVEUI_WND)]
    static object?[] Wave() => [2];

    [Opens(WndNameDefine.BATTLE_CHOOSE_SKILL_WND)]
    static object?[] Skills() => [new BattleChooseSkillWndData([5001, 5002, 5003])];
}
