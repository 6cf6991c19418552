namespace Client;

/// <summary>The window of the placement editor.</summary>
public sealed class BuildingEditorUI : WoxComponent
{
    /// <summary>Unconfirmed changes are given up.</summary>
    public void OnQuitLastEditor() { }
}
