namespace Client;

// The view on the building that the player has chosen. It does not come closer yet, so there is no way back to go.
public sealed partial class BuildingCityManager
{
    public void SetFocusChoosingBuildingBack() { }
}
