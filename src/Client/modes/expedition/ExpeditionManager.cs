namespace Client;

/// <summary>The expedition from site to site.</summary>
public sealed partial class ExpeditionManager : BaseManager<ExpeditionManager>
{
    const int UsualMood = 2;

    /// <summary>The mood of a hero at this site. Nobody is lucky yet.</summary>
    public int GetMoodFunc(BattleheroStatusVo hero) => UsualMood;

    /// <summary>The expedition is over: back to where the next one sets out.</summary>
    public void BackToGoEnterExpedition() { }

    /// <summary>Opens the way there.</summary>
    public void OnGoEnterExpedition(bool isBack, int id) => FlyWordManager.Instance.showNotOpen();
}
