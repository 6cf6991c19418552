namespace Client;

// Passes actions and material effects on to the figure and its mount. The mount only gets actions that it supports.
public sealed partial class BaseModel
{
    ActionController? m_actionController;

    public void simplePlayAction(string action, bool crossFade)
    {
        p_mainModel?.simplePlayAction(action, crossFade);
        if (IsForMount(action)) p_rideModel?.simplePlayAction(action, crossFade);
    }

    /// <param name="starttime">The position at which the action starts: 0 is its first frame, 1 its last.</param>
    public void SetActionInTime(string action, float starttime)
    {
        p_mainModel?.SetActionInTime(action, starttime);
        if (IsForMount(action)) p_rideModel?.SetActionInTime(action, starttime);
    }

    public void SetAnimatorSpeed(float speed) => ForEachPart(part => part.SetAnimatorSpeed(speed));
    public void pauseAction() => ForEachPart(static part => part.pauseAction());
    public void resumeAction() => ForEachPart(static part => part.resumeAction());

    public bool isAction(string action) => p_mainModel?.isAction(action) ?? false;
    public bool isPauseAnimator() => p_mainModel?.isPauseAnimator() ?? true;

    /// <summary>Returns the model's action controller, which is created on first use. The model must have loaded.</summary>
    public ActionController FatchActionController()
    {
        if (m_actionController.Exists()) return m_actionController;
        m_actionController = p_ModelNode!.Add<ActionController>();
        m_actionController.init(p_mainanimator);
        return m_actionController;
    }

    public void DestroyActionController()
    {
        if (m_actionController.Exists()) m_actionController.Destroy();
        m_actionController = null;
    }

    public void SetMaterialEffect(int index, float durationSec, Action? CallBack, string key, RenderArg[]? args, int[]? jobArgs)
    {
        p_mainModel?.SetMaterialEffect(index, durationSec, CallBack, key, args, jobArgs);
        p_rideModel?.SetMaterialEffect(index, durationSec, null, key, args, jobArgs);
    }

    public void UnSetMaterialEffect(string key) => ForEachPart(part => part.UnSetMaterialEffect(key));
    public void clearMaterialEffects() => ForEachPart(static part => part.clearMaterialEffects());
    public void setMatByIndex(int index, RenderArg[]? args) => ForEachPart(part => part.setMatByIndex(index, args));
    public void SetCurMatValue(RenderArg[]? args) => ForEachPart(part => part.SetCurMatValue(args));

    /// <summary>Must be called in every frame. Otherwise, temporary material effects would never end.</summary>
    /// <param name="FrameTime">In milliseconds.</param>
    public void onMaterialUpdate(int FrameTime)
    {
        p_mainModel?.MaterialSetter?.onUpdate(FrameTime);
        p_rideModel?.MaterialSetter?.onUpdate(FrameTime);
    }

    public int GetCurSetMaterialEffectIndex() => p_mainModel?.GetCurSetMaterialEffectIndex() ?? 0;
    public bool isRendering() => p_mainModel?.isRendering() ?? false;
    public void SetBreakFull(bool breakfull) => p_mainModel?.SetBreakFull(breakfull);

    public void InitTint()
    {
        if (getDataValue(AttrKeyDefine.ATTR_SELF_TINTS) is not Ternary<int>[] tints) return;
        for (var i = 0; i < tints.Length; i++) SetCurMatDyeing(i + 1, tints[i]);
    }

    /// <param name="index">The index of the part to dye, starting at 1.</param>
    public void SetCurMatDyeing(int index, Ternary<int> hsv) => p_mainModel?.SetCurMatDyeing(index, hsv);

    public Color GetAvatarOriColor(int index) => p_mainModel?.GetAvatarOriColor(index) ?? Color.White;

    public Color GetAvatarCurColor(int index) =>
        getDataValue(AttrKeyDefine.ATTR_SELF_TINTS) is Ternary<int>[] tints && index <= tints.Length
            ? ColorUtils.hsvInt2rgbC(tints[index - 1], GetAvatarOriColor(index))
            : Color.White;

    void ForEachPart(Action<BaseSingleModel> change)
    {
        if (p_mainModel is not null) change(p_mainModel);
        if (p_rideModel is not null) change(p_rideModel);
    }

    static bool IsForMount(string action) => ActionNameDefine.ACTION_DEFINE_RIDE_PLAY_ACTIONS.Contains(action);
}
