namespace Client;

/// <summary>The window of the placement editor.</summary>
public sealed class BuildingEditorUI : WoxComponent
{
    /// <param name="model">A <see cref="BuildingDefine.BuildingEditorModel"/>.</param>
    public void SetData(int model) { }

    /// <summary>Where the tutorial points at a type in the list.</summary>
    public UIWidget? GetGuideArea(int buildingtype) => null;

    /// <summary>A building is in the player's hand, or no more.</summary>
    public void ShowHadCanEditorChoosedBuildings(bool moving) { }

    // What is marked or painted, and what the servers have made of it.
    public void OnEditorDestroyChange(bool ismarked) { }
    public void OnEditorAddCleanChange(List<int> buildingIds) { }
    public void OnEditorFloorChange(Dictionary<int, byte> floors) { }
    public void OnEditorFloorChangeEnd(Dictionary<int, byte> floors) { }
    public void OnBuildingDestroySuc() { }
    public void OnBuildingAddRemoveSuc() { }
    public void OnFloorChangeSuc() { }

    /// <summary>Unconfirmed changes are given up.</summary>
    public void OnQuitLastEditor() { }
}
