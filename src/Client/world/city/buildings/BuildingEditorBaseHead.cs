namespace Client;

/// <summary>A mark above a building that the player may choose to demolish or to clear away.</summary>
public abstract class BuildingEditorBaseHead(BuildingVo data) : BaseHead
{
    public BuildingVo GetData() => data;

    /// <summary>The choice has changed.</summary>
    public virtual void UpdateUI() { }
}
