namespace Client;

/// <summary>
/// An object in a scene, with its attributes and its model. It has two positions. The logic position, in thousandths of a tile, is used for the
/// calculations of battles. The display position is where the model is shown. Once the object is destroyed, neither of them changes.
/// </summary>
public class GOBase
{
    protected const int OwnPriority = -1;

    bool m_isActionLocation;
    Vector3 m_location;
    Vector3 m_eulerAngle;
    Vector3Ext m_logicLocation;
    bool isPlaced, isTurned;
    bool m_isCreating = true;
    bool m_isDestroyed;
    Action<long>? m_onJoinWorldCall;

    public GOBase(BaseData data, BaseModel.ModelType type)
    {
        p_Data = data;
        Id = data.getValueInt64(AttrKeyDefine.ATTR_ID);
        p_Model = ModelCacheManager.Instance.loadFromCacheOrCreate(data.getValueInt32(AttrKeyDefine.ATTR_CLOTH_DISPLAYID), float.NaN, type, 0, 0);
        p_Model.setData(data, false);
    }

    public long Id { get; set; }
    public BaseData p_Data { get; set; }
    public BaseModel? p_Model { get; set; }
    public ActionController? p_actionController { get; protected set; }
    public bool isCreating => m_isCreating;
    public bool isDesTroyed => m_isDestroyed;

    BaseModel? ReadyModel => p_Model is { IsLoadingModel: false } ? p_Model : null;

    /// <summary>The node that is moved and turned by animation events. The root node stays at the position that the battle has calculated.</summary>
    Node? BodyNode => p_Model?.p_RideNode ?? p_Model?.p_HeroNode;

    public void create(Action<GOBase>? finCall)
    {
        m_isCreating = true;
        p_Model!.asyncCreateModel(() =>
        {
            p_actionController = p_Model.FatchActionController();
            p_actionController.initEventProc(this, null);
            p_Model.SetIdleVariation(Id);
            p_Model.SetDynBonesEnable(true);
            if (isPlaced) p_Model.p_ModelNode!.Position = m_location;
            if (isTurned) p_Model.p_ModelNode!.WorldAngles = m_eulerAngle;
            onCreateFinish();
            m_isCreating = false;
            finCall?.Invoke(this);
        });
    }

    public virtual void onUpdate(int FrameTime) { }
    public virtual void onJoinWorld() => m_onJoinWorldCall?.Invoke(Id);
    public virtual void onLeaveWorld() { }
    public virtual void onCreateFinish() { }

    public virtual void resetModelFromAction() { }

    /// <summary>Hides the object from the world camera. Only creatures support this.</summary>
    public virtual void setHideInCamera(bool hide) { }

    public virtual void onDestroy()
    {
        if (m_isDestroyed) return;
        m_isDestroyed = true;
        if (p_actionController.Exists()) p_actionController.Destroy();
        p_actionController = null;
        ModelCacheManager.Instance.release(p_Model, OwnPriority);
    }

    [ForScripts] public void setOnJoinWorldCall(Action<long> call) => m_onJoinWorldCall = call;
    public void reSetData(BaseData data) => p_Data = data;
    public void ReSetData(BaseData data) => reSetData(data);

    public virtual void setPositionAcc(Vector3 delta)
    {
        if (!m_isDestroyed) setPosition(m_location + delta, true);
    }

    public virtual void setPosition(Vector3 position, bool updateLogic)
    {
        if (m_isDestroyed) return;
        (m_location, isPlaced) = (position, true);
        p_Model?.p_ModelNode?.Position = position;
        if (updateLogic) setPosition(new Vector3Ext(position), false);
    }

    public virtual void setPositionAcc(Vector3Ext delta)
    {
        if (!m_isDestroyed) setPosition(m_logicLocation + delta, true);
    }

    /// <summary>Sets the position that the battle has calculated. Keeps the model's height above the ground, which battles do not change.</summary>
    public virtual void setPosition(Vector3Ext position, bool updateTransForm)
    {
        if (m_isDestroyed) return;
        m_logicLocation = position;
        // Ignores the height of a model that has not been placed yet, since it is hidden far below the ground.
        var height = isPlaced ? p_Model?.p_ModelNode?.Position.Y ?? m_location.Y : 0;
        if (updateTransForm) setPosition(position.toVector3() with { Y = height }, false);
    }

    public virtual Vector3 getLocation() => m_location;
    public Vector3Ext getLogicLocation() => m_logicLocation;

    public virtual void setRoation(Vector3 angles)
    {
        if (m_isDestroyed) return;
        (m_eulerAngle, isTurned) = (angles, true);
        p_Model?.p_ModelNode?.WorldAngles = angles;
    }

    public void setRotationY(float y) => setRoation(new Vector3(0, y, 0));

    /// <summary>Returns the last angles if the object has been destroyed.</summary>
    public Vector3 getRoation() => m_isDestroyed ? m_eulerAngle : p_Model?.p_ModelNode?.WorldAngles ?? m_eulerAngle;

    public float getRoationY() => getRoation().Y;

    public virtual void setActionPositionOffset(Vector3 offset)
    {
        if (m_isDestroyed) return;
        m_isActionLocation = true;
        BodyNode?.LocalPosition = offset;
        p_Model?.p_shadow?.LocalPosition = offset with { Y = 0 };
    }

    public virtual void setSkillTargetsRotation(Vector3 angles)
    {
        if (m_isDestroyed) return;
        m_isActionLocation = true;
        BodyNode?.LocalAngles = angles;
    }

    public virtual void resetPosistionFromAction()
    {
        if (m_isDestroyed || !m_isActionLocation) return;
        m_isActionLocation = false;
        p_Model?.resetLocalPosition();
    }

    public void playSkillSound(string file, bool loop) => ReadyModel?.playSkillSound(file, loop);
    public void playSound(string file) => ReadyModel?.playSound(file);
    public void playHurtSound(string file) => ReadyModel?.playOtherSound(file);
    public void playFaceAnim(string name) => ReadyModel?.playFaceAnim(name);
    public void playFacePartAnim(WoSpriteAnimator.PART_KEY part, string name) => ReadyModel?.playFacePartAnim(part, name);
    public void stopSound() => ReadyModel?.stopSound();

    public void playRoleSoundByModelId(string file, Action? endcall)
    {
        if (ReadyModel is { } model) model.playRoleSoundByModelId(file, endcall);
        else endcall?.Invoke();
    }

    public void playRoleSound(string path, Action? endcall)
    {
        if (ReadyModel is { } model) model.playRoleSound(path, endcall);
        else endcall?.Invoke();
    }

    public void SetMaterialEffect(int index, float seconds, Action? callback, string key, RenderArg[]? args, int[]? jobArgs) =>
        p_Model?.SetMaterialEffect(index, seconds, callback, key, args, jobArgs);

    public void UnSetMaterialEffect(string key) => p_Model?.UnSetMaterialEffect(key);
    public void clearMaterialEffects() => p_Model?.clearMaterialEffects();
    public bool backGhostMesh(FlyGhostMesh.GhostMeshInstance ghost) => p_Model?.backGhostMesh(ghost) ?? false;
    public bool isRendering() => p_Model?.isRendering() ?? false;

    public int GetCreatureType() => p_Data.getValueInt32(AttrKeyDefine.ATTR_HERO_TYPE);
}
