namespace Client;

/// <summary>A zombie that walks through the city.</summary>
public sealed class BuildingZombie
{
    public bool GetIsSelfGo(Node go) => false;
    public void OnBeClick() { }
    public void SetShowInCamera(bool isshow) { }
    public void SetIsInEditorBuildingMove(bool ismove) { }
    public void ToDestroy() { }
}

/// <summary>Warns of the place from where zombies will come.</summary>
public sealed class BuildingZombieAlert(int alertpos)
{
    public int GetAlertPos() => alertpos;
    /// <summary>The tiles in danger.</summary>
    public List<int> GetCurOccupyPos(bool isres) => [alertpos];
    public void SetShowInCamera(bool isshow) { }
    public void SetIsInEditorBuildingMove(bool ismove) { }
    public void ToDestroy() { }
}
