namespace Client;

/// <summary>A mark above a building that the player may choose to demolish or to clear away.</summary>
public abstract class BuildingEditorBaseHead(BuildingVo data, string template) : BuildingSign(data, template)
{
    /// <summary>The choice has changed.</summary>
    public virtual void UpdateUI() { }
}

/// <summary>Marks a building that will be torn down.</summary>
public sealed class BuildingEditorRemoveHead(BuildingVo data) : BuildingEditorBaseHead(data, "Building/BuildingEditorRemoveHead")
{
    protected override void Fill(Node head) { }
}
