using static Shared.ExploreDefine;

namespace Client;

// Team data for battles, and the return from a battle.
public sealed partial class ExploreManager
{
    /// <summary>Saves the line-up for the level's next battle.</summary>
    public void RecordBattleHeroData(IEnumerable<battle_location> team) => m_lastBattleLocations = [.. team];
    public IReadOnlyList<battle_location> GetRecordBattleHeroData() => m_lastBattleLocations;
    public void ClearRecordBattleHeroData() => m_lastBattleLocations = [];

    /// <summary>Asks whether to end the exploration, because a hero in its team is needed elsewhere.</summary>
    public void ShowCallBackTip() => DialogManager.Instance.showDialog(Text("HEROSTATTU_EXPLORE_STR"), _ => send_explore_quit_c2s());

    public void ShowQuickReliveTip(long heroId) => DialogManager.Instance.ShowCommonDialog(ReviveQuestion(heroId));

    /// <summary>Revives a fallen hero. If this costs gold, asks for confirmation first.</summary>
    public void Revive(long heroId) => DialogManager.Instance.AskBeforePaying(GetHeroRelivedCost(), ReviveQuestion(heroId));

    DialogArgs ReviveQuestion(long heroId) => new()
    {
        info = Text("EXPLORE_HERO_RELIVE_TIP", GetHeroRelivedCost(), GetCommnoValue(EXPLORE_COMMON_RELIVE_HP_PERCENT) / 10),
        btnLeftFunc = _ => send_explore_hero_relive_c2s(heroId),
    };

    /// <summary>Returns to the map after a battle, or to the city if the battle was aborted or its level has ended.</summary>
    internal void OnBattleLeft(BattleReturn result)
    {
        if (m_sectiondata is null) ReturnToCity(null);
        else if (result.IsFinished || result.Type == BattleType.MAIN_QUEST) BackFormBattle(result.HadWon);
        else BackFromExplore();
    }

    /// <summary>
    /// Reopens the map after a battle. Then shows what had to wait for the end of the battle: the level's result, or the items from which the player
    /// can choose one.
    /// </summary>
    public void BackFormBattle(bool isbeforewin)
    {
        if (!GetIsInExplore() || m_sectiondata is not { } section)
        {
            BackFromExplore();
            return;
        }
        Open(WndNameDefine.EXPLORE_ENTERSECTION_WND, section);
        if (section.GetHadPassed()) DoOnSectionPassed(isbeforewin);
        else ShowNewStuff();
    }
}
