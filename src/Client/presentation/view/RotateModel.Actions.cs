namespace Client;

public sealed partial class RotateModel
{
    const float DegreesPerUnit = 0.5f;
    /// <summary>
    /// A touch counts as a tap if it takes less than MaxTapTime (in seconds) and turns the model by less than MaxTapAngle (in degrees).
    /// </summary>
    const double MaxTapTime = 0.5;
    const float MaxTapAngle = 5;

    string? m_hadsetactionname;
    Action<string>? m_onActionFin;
    bool m_dragDirVertical;
    float m_dragAngle;
    double m_starttime;

    [ForScripts] public void setIsDragDirVertical(bool isVertical) => m_dragDirVertical = isVertical;
    [ForScripts] public void setIsNeedAction(bool isNeeded) => p_needaction = isNeeded;

    /// <summary>Sets whether the model holds its weapon all the time. Used in windows that are about the weapon.</summary>
    public void SetFocusWeaponOn(bool focus)
    {
        p_needaction = !focus;
        if (focus && !IsInAction(ActionNameDefine.ACTION_IDLE)) playAction(ActionNameDefine.ACTION_WEAPON_ON, false, null);
    }

    /// <summary>Plays an action. If the model is still loading, the action starts once the model has loaded.</summary>
    public void playAction(string name, bool crossfade, Action<string>? onActionFin)
    {
        m_onActionFin = onActionFin;
        if (!p_actionController.Exists())
        {
            m_hadsetactionname = name;
            return;
        }
        p_actionController.setAction(name, action =>
        {
            CallOnce(ref m_onActionFin, action);
        }, 1, crossfade);
    }

    public bool IsInAction(string action) => p_actionController.Exists() && p_actionController.isAction(action);
    public bool GetIsInActionShow() => IsInAction(ActionNameDefine.ACTION_SHOW);

    public void OnTintChange() => p_rolemodel?.InitTint();
    public void SetCurMatDyeing(int index, Ternary<int> hsvcolor) => p_rolemodel?.SetCurMatDyeing(index, hsvcolor);
    public Color GetAvatarOriColor(int index) => p_rolemodel?.GetAvatarOriColor(index) ?? Color.White;
    public Color GetAvatarCurColor(int index) => p_rolemodel?.GetAvatarCurColor(index) ?? Color.White;

    public void SetMaterialEffect(int index, float durationSec, Action? callback, string key, RenderArg[]? args, int[]? jobArgs) =>
        p_rolemodel?.SetMaterialEffect(index, durationSec, callback, key, args, jobArgs);

    public void UnSetMaterialEffect(string key) => p_rolemodel?.UnSetMaterialEffect(key);
    public void playRoleSound(string soundname) => p_rolemodel?.playRoleSoundByModelId(soundname, null);
    [ForScripts] public void playRoleSoundIsNotPlaying(string soundname) => p_rolemodel?.playRoleSoundByModelIdGoWhenIsNotPlaying(soundname);

    void PlayFirstAction()
    {
        var (action, callback) = (m_hadsetactionname, m_onActionFin);
        m_hadsetactionname = null;
        if (action is not null) playAction(action, false, callback);
        else if (p_needInitAction) playAction(ActionNameDefine.ACTION_SHOW, false, null);
        else playAction(p_InitNormalAction ? ActionNameDefine.ACTION_DISPLAY_IDLE : ActionNameDefine.ACTION_IDLE, false, null);
    }

    void OnPress(bool isPressed)
    {
        if (isPressed)
        {
            m_starttime = World.Clock.Time;
            return;
        }
        if (World.Clock.Time - m_starttime < MaxTapTime && MathF.Abs(m_dragAngle) < MaxTapAngle) OnTap();
        m_dragAngle = 0;
    }

    void OnTap()
    {
        if (!p_needaction || p_rolemodel is null) return;
        if (IsInAction(ActionNameDefine.ACTION_DISPLAY_IDLE)) playAction(ActionNameDefine.ACTION_WEAPON_ON, false, null);
        else if (IsInAction(ActionNameDefine.ACTION_IDLE)) playAction(ActionNameDefine.ACTION_WEAPON_OFF, false, null);
    }

    void OnDrag(Vector2 delta)
    {
        if (!p_needDrag || GetIsInActionShow() || p_rolemodel?.p_ModelNode is not { } root) return;
        var turned = DegreesPerUnit * (m_dragDirVertical ? delta.Y : delta.X);
        m_dragAngle += turned;
        root.LocalAngles -= new Vector3(0, turned, 0);
    }
}
