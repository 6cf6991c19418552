/*
 * Puts a clickable sign on the holiday tree; HeadManager creates and shows it, and a click goes to
 * ChristmasActManager.ClaimGift, which either claims the gift or shows a message.
 */
namespace Client;

/// <summary>Marks the holiday tree while its gift can be claimed.</summary>
public sealed class TreeBubble(BaseModel tree) : CitySign("Activity/TreeBubble")
{
    public void AddToParent() => Begin();

    /// <summary>
    /// Uses the model node as the anchor if the tree has no head node.
    /// </summary>
    public override void updatePos() => Place(m_head, tree.p_HeadTop ?? tree.p_ModelNode, tree.p_ModelNode, SignRank.Call);

    protected override void Fill(Node head) => head.OnClick(ChristmasActManager.Instance.ClaimGift);
}

public sealed partial class HeadManager
{
    public TreeBubble createTreeBubble(BaseModel tree) => Show(new TreeBubble(tree), static head => head.AddToParent());
}
