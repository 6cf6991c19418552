namespace Client;

/// <summary>Exploration. Nobody is out yet.</summary>
public sealed partial class ExploreManager : BaseManager<ExploreManager>
{
    public bool GetHeroIsInExplore(long heroId) => false;

    /// <summary>The heroes who are out.</summary>
    public List<BaseData> GetAllInExploreHeroDatas() => [];

    /// <summary>How many of a find the explorers carry.</summary>
    public int GetEquipedStuffCount(int stuff) => 0;

    /// <summary>Offers to bring a hero back to life who fell while out.</summary>
    public void ShowQuickReliveTip(long heroId) { }

    /// <summary>Presents the finds that the explorers have brought for the first time.</summary>
    public void ShowNewStuff() { }
}
