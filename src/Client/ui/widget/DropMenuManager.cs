namespace Client;

/// <summary>The windows that have a menu for sorting or filtering. The selection is saved separately for each of them.</summary>
public enum DropMenuType
{
    HOERLIST_LIST, HEROUPLEVEL_BREAK, HEROUPLEVEL_WEAK, ROBOTLIST_LIST, ITEMWND_LIST, EXPLORE_PREPARE, BUILDINGGARRISON,
    BATTLEPREPARE, SALLYINFO, BUILDRECORD, GUILDLOGPANEL, TreatMent, Cure, HeroUplevel, AutoBenefit, GroupChallenge,
    GroupChallengeChoose, BoardGirl, SALLYWND, CIRCUITLIST, CIRCUITUP, ROBOTLIST_INFO, EXPLOREPRE, EXPEDITION, APPRAISE,
}

/// <summary>Remembers during a session what the player has selected in the menus for sorting and filtering.</summary>
public sealed class DropMenuManager : BaseManager<DropMenuManager>
{
    readonly Dictionary<DropMenuType, int> m_DropList = [];

    public int getDropIndex(DropMenuType type) => m_DropList.GetValueOrDefault(type);

    public void setDropIndex(DropMenuType type, int index) => m_DropList[type] = index;
}
