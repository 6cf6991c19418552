namespace Client;

/// <summary>A mark above a building or obstacle that the player can select for removal.</summary>
public abstract class BuildingEditorBaseHead(BuildingVo data, string template) : BuildingSign(data, template)
{
    /// <summary>Called when the player has selected or deselected buildings.</summary>
    public virtual void UpdateUI() { }
}

public sealed class BuildingEditorRemoveHead(BuildingVo data) : BuildingEditorBaseHead(data, "Building/BuildingEditorRemoveHead")
{
    protected override void Fill(Node head) { }
}
