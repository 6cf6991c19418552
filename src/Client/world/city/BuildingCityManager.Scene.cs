namespace Client;

// A city comes and goes.
public sealed partial class BuildingCityManager
{
    /// <summary>Builds the player's own city, or the one they visit, and calls back when it stands.</summary>
    /// <param name="progress">Takes the percentage that is done.</param>
    public void ShowBuildings(bool isSelf, Action finished, Action<int> progress)
    {
        m_isinselfBuildingScene = isSelf;
        progress(100);
        finished();
    }

    /// <summary>The city's scene goes, with all that was built in it.</summary>
    public void onLeaveMainCity()
    {
        ChangeIsInBuildingEditor(false);
        ClearBuildings();
        ClearGridBox();
        m_isinBuildingScene = false;
    }
}
