namespace Client;

/// <summary>A mark above a building that can be torn down or cleared.</summary>
public abstract class BuildingEditorBaseHead(BuildingVo data, string template) : BuildingSign(data, template)
{
    /// <summary>Called when the selection has changed.</summary>
    public virtual void UpdateUI() { }
}

/// <summary>The mark of a building that will be torn down.</summary>
public sealed class BuildingEditorRemoveHead(BuildingVo data) : BuildingEditorBaseHead(data, "Building/BuildingEditorRemoveHead")
{
    protected override void Fill(Node head) { }
}
