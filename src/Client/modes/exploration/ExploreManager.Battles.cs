using static Client.ExploreDefine;

namespace Client;

// What a battle wants to know of the team, and the way back from it.
public sealed partial class ExploreManager
{
    /// <summary>Remembers the line-up for the next battle of the level.</summary>
    public void RecordBattleHeroData(IEnumerable<battle_location> team)
    {
        battle_location[] places = [.. team];
        ClearRecordBattleHeroData();
        m_lastBattleLocations.AddRange(places);
    }

    public IReadOnlyList<battle_location> GetRecordBattleHeroData() => m_lastBattleLocations;
    public void ClearRecordBattleHeroData() => m_lastBattleLocations.Clear();

    /// <summary>Offers to end the exploration in which a hero is.</summary>
    public void ShowCallBackTip() => DialogManager.Instance.ShowCommonDialog(new DialogArgs
    {
        info = Text("HEROSTATTU_EXPLORE_STR"),
        btnLeftFunc = _ => send_explore_quit_c2s(),
    });

    /// <summary>Offers to bring a hero back to life who fell while out.</summary>
    public void ShowQuickReliveTip(long heroId) => DialogManager.Instance.ShowCommonDialog(ReliveQuestion(heroId));

    /// <summary>The same by a button on which the price stands.</summary>
    public void Relive(long heroId) => DialogManager.Instance.AskBeforePaying(GetHeroRelivedCost(), ReliveQuestion(heroId));

    DialogArgs ReliveQuestion(long heroId) => new()
    {
        info = Text("EXPLORE_HERO_RELIVE_TIP", GetHeroRelivedCost(), GetCommnoValue(EXPLORE_COMMON_RELIVE_HP_PERCENT) / 10),
        btnLeftFunc = _ => send_explore_hero_relive_c2s(heroId),
    };

    /// <summary>A battle of a level leads back to it; one that was broken off, or outlived its level, to the city.</summary>
    internal void OnBattleLeft(BattleReturn way)
    {
        if (m_sectiondata is null) ReturnToCity(null);
        else if (way.IsFinished || way.Type == BattleManager.BattleType.MAIN_QUEST) BackFormBattle(way.HadWon);
        else BackFromExplore();
    }

    /// <summary>The map comes back over the field, and with it the end of the level or finds that have waited.</summary>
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
