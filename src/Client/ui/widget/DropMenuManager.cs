namespace Client;

/// <summary>The windows with a sort menu. Each has its own selection.</summary>
public enum DropMenuType
{
    HOERLIST_LIST, HEROUPLEVEL_BREAK, HEROUPLEVEL_WEAK, ROBOTLIST_LIST, ITEMWND_LIST, EXPLORE_PREPARE, BUILDINGGARRISON,
    BATTLEPREPARE, SALLYINFO, BUILDRECORD, GUILDLOGPANEL, TreatMent, Cure, HeroUplevel, AutoBenefit, GroupChallenge,
    GroupChallengeChoose, BoardGirl, SALLYWND, CIRCUITLIST, CIRCUITUP, ROBOTLIST_INFO, EXPLOREPRE, EXPEDITION, APPRAISE,
}

/// <summary>Remembers the last selection in each menu during the session.</summary>
public sealed class DropMenuManager : BaseManager<DropMenuManager>
{
    readonly Dictionary<DropMenuType, int> m_DropList = [];

    public int getDropIndex(DropMenuType type) => m_DropList.GetValueOrDefault(type);

    public void setDropIndex(DropMenuType type, int index) => m_DropList[type] = index;
}
