/*
 * Finds the nodes inside a loaded figure that carry markers, shadows and cameras, and switches
 * what the player sees of the model. After loading, FindAttachmentNodes must run first, because
 * setShadowDisplay and updateBillBord work on the nodes it stores. updateBillBord then measures
 * how far the marker point lies from the model's root, and getBillBoardFixedPosition adds that
 * stored distance to the root's current position. Until the nodes are found, the switching methods
 * mostly do nothing, but the wish for a shadow is remembered.
 */
namespace Client;

// The nodes to which other objects are attached, and the model's visibility.
public sealed partial class BaseModel
{
    static readonly Vector3 cameraAngles = new(0, -90, 0);

    Vector3 m_billBoardOffSetForModel;
    bool m_isshowshadow;

    public Node? p_BoneRoot { get; private set; }
    public Node? p_HeadTop { get; private set; }
    public Node? p_DmgPos { get; private set; }

    /// <summary>The node for a camera that looks at the model. Inactive until it is needed.</summary>
    public Node? p_cameraController { get; private set; }

    public Node? p_Billboard { get; private set; }

    public Node? p_shadow { get; private set; }

    public void setVisble(bool visible)
    {
        p_mainModel?.setVisble(visible);
        p_rideModel?.setVisble(visible);
        // A shadow that was switched off stays off when the model becomes visible again.
        if (m_isshowshadow) p_shadow?.Active = visible;
    }

    public void setEffectsShow(bool show) => ForEachPart(part => part.setEffectsShow(show));

    public void setShadowDisplay(bool isShow)
    {
        m_isshowshadow = isShow;
        p_shadow?.Active = isShow;
    }

    public void ShowBlade(bool isShown)
    {
        if (p_HeroNode is { } figure) FigureParts.ShowBlade(figure, isShown);
    }

    /// <summary>Gives each figure a slightly different idle animation, so that identical figures do not move in sync.</summary>
    public void SetIdleVariation(long id) => p_mainModel?.p_animator?.IdleVariation = (float)(Math.Abs(id) * 0.618 % 1);

    public void SetDynBonesEnable(bool enable)
    {
        foreach (var bone in p_ModelNode?.GetAll<WoxDynamicBone>(includeInactive: true) ?? []) bone.Enabled = enable;
    }

    public void resetLocalPosition()
    {
        if (IsDestroyed) return;
        // Scale is left alone here; only position and rotation return to their defaults.
        foreach (var node in new[] { p_HeroNode, p_RideNode, p_shadow })
        {
            if (node is not null) (node.LocalPosition, node.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        }
    }

    public void updateBillBord()
    {
        if (!p_HeadTop.Exists())
        {
            // Only creatures are expected to have a head node, so other models return without an
            // error and keep their previous offset.
            if (GetIsHero()) LoggerHelper.Error($"No HeadTop in {p_resPath}");
            return;
        }
        p_Billboard ??= p_HeadTop.Find(CreatureDefine.BILLBOARD_POS_NAME) ?? new Node(CreatureDefine.BILLBOARD_POS_NAME, p_HeadTop);
        p_Billboard.Position = p_HeadTop.Position + new Vector3(0, CreatureDefine.CREATURE_HEAD_POSY_ADD, 0);
        // Stored as a difference, so it holds wherever the model goes. With the root at (0, -1000,
        // 0) and the marker at (0, -998, 0), the offset is (0, 2, 0); once the root is at (5, 0,
        // 3), the marker position is (5, 2, 3).
        m_billBoardOffSetForModel = p_Billboard.Position - p_ModelNode!.Position;
    }

    /// <summary>Returns the position for markers above the head. Ignores the movement of the animation.</summary>
    public Vector3 getBillBoardFixedPosition() => (p_ModelNode?.Position ?? Vector3.Zero) + m_billBoardOffSetForModel;

    /// <summary>Copies the model's current pose into a ghost, a fading afterimage.</summary>
    public bool backGhostMesh(FlyGhostMesh.GhostMeshInstance ghost)
    {
        if (IsDestroyed || p_mainModel?.getBodyRender() is not { } body) return false;
        // Position and rotation must be set before the calls below, which bake the meshes relative
        // to them.
        ghost.position = body.Node.Position;
        ghost.rotation = body.Node.Rotation;
        ghost.mat = body.Material;
        p_rideModel?.backGhostMesh(ghost);
        return p_mainModel.backGhostMesh(ghost);
    }

    void FindAttachmentNodes(Node model)
    {
        // A rider's shadow is looked up under the mount, whereas the nodes below are looked up in
        // the figure itself.
        p_shadow = UtilsGame.GetChild(p_RideNode ?? model, CreatureDefine.SHADOW_NAME);
        p_BoneRoot = UtilsGame.GetChild(model, CreatureDefine.BONE_ROOT_NAME);
        p_HeadTop = UtilsGame.GetChild(model, CreatureDefine.HEAD_POS_NAME);
        p_DmgPos = UtilsGame.GetChild(model, CreatureDefine.DMG_POS_NAME);
        var holder = UtilsGame.GetChild(model, CreatureDefine.BONE_CAMERA_NAME);
        p_cameraController = UtilsGame.GetChild(holder ?? model, CreatureDefine.DYNAMIC_CAMERA_NAME);
        // A camera node is created only if its holder exists. Without a holder, the search above
        // covers the whole figure and may leave this null.
        if (holder is not null) p_cameraController ??= new Node(CreatureDefine.DYNAMIC_CAMERA_NAME, holder) { LocalAngles = cameraAngles };
        p_cameraController?.Active = false;
    }
}
