namespace Client;

/// <summary>The home city and its editor.</summary>
public sealed class BuildingCityManager : BaseManager<BuildingCityManager>
{
    public bool IsEditing { get; set; }

    public bool GetIsInBuildingEditor() => IsEditing;

    public void CheckAndDoQuitEditor() => IsEditing = false;

    /// <summary>The city's scene goes, with all that was built in it.</summary>
    public void onLeaveMainCity() => IsEditing = false;

    /// <summary>Builds the player's own city, or the one they visit, and calls back when it stands. It has no buildings yet.</summary>
    /// <param name="progress">Takes the percentage that is done.</param>
    public void ShowBuildings(bool isSelf, Action finished, Action<int> progress)
    {
        progress(100);
        finished();
    }
}
