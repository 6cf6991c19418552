namespace Client;

/// <summary>Exploration. Nobody is out yet.</summary>
public sealed partial class ExploreManager : BaseManager<ExploreManager>
{
    public bool GetHeroIsInExplore(long heroId) => false;

    /// <summary>A level is under way.</summary>
    public bool GetIsInExplore() => false;

    /// <summary>One of the challenges has news.</summary>
    public bool GetChallengeEntranceTipShow() => false;

    /// <summary>Opens the way out of the town.</summary>
    /// <param name="type">1 explores.</param>
    public void OnGotoChallenge(int type, int level) => FlyWordManager.Instance.showNotOpen();

    /// <summary>The heroes who are out.</summary>
    public List<BaseData> GetAllInExploreHeroDatas() => [];

    /// <summary>How many of a find the explorers carry.</summary>
    public int GetEquipedStuffCount(int stuff) => 0;

    /// <summary>Offers to bring a hero back to life who fell while out.</summary>
    public void ShowQuickReliveTip(long heroId) { }

    /// <summary>Presents the finds that the explorers have brought for the first time.</summary>
    public void ShowNewStuff() { }
}
