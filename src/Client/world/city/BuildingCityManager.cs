namespace Client;

/// <summary>The home city and its editor.</summary>
public sealed class BuildingCityManager : BaseManager<BuildingCityManager>
{
    public bool IsEditing { get; set; }

    public bool GetIsInBuildingEditor() => IsEditing;

    public void CheckAndDoQuitEditor() => IsEditing = false;

    /// <summary>The city's scene goes, with all that was built in it.</summary>
    public void onLeaveMainCity() => IsEditing = false;
}
