using static Shared.BuildingDefine;

namespace Client;

/// <summary>
/// A building in the visible town, with its marker, its effects and its selection. Subclasses add the model. If the building has no ID from the
/// server yet, the player is still placing it.
/// </summary>
public partial class Building(BuildingVo data) : BaseNeedShadowGo
{
    protected const string BuildSound = SoundDefine.BUILD_START_BUILDING, LevelUpSound = SoundDefine.BUILD_BUILDING_FIN;

    protected static readonly Vector3 EDITOR_CHOOSE_HEIGHT = new(0, 0.5f, 0);

    protected BuildingVo m_data = data;
    protected BuildingHead? m_head;
    protected bool m_ischoosed;
    protected bool m_isineditor;
    protected bool m_isinmoveineditor;
    /// <summary>Whether the building was removed from the scene. Assets that finish loading afterwards are released immediately.</summary>
    protected bool m_isdestroy;
    protected bool m_isincamrea = true;
    bool m_headVisible = true;
    Action? m_endcallfunc;

    public BuildingVo GetBuildingData() => m_data;
    public bool GetIsObstacleBuilding() => m_data.GetIsObstacleBuilding();
    public bool GetCanMove() => m_data.GetCanMove();
    /// <summary>Whether the building can be moved. Scripts can replace this method, for example to prevent moving during an attack.</summary>
    public bool GetIsCanMoveConsiderZombieAlert() => GetCanMove();
    public bool GetIsCanTouchMoveConsiderZombieAlert() => m_data.GetIsNewTempData() ? GetCanMove() : GetIsCanMoveConsiderZombieAlert();
    public bool GetHadChooseAction() => m_data.GetHadChooseAction();
    public bool GetIsInEditorChoosed() => m_ischoosed && m_isineditor;

    /// <summary>Whether all visible parts of the building have loaded.</summary>
    public virtual bool IsFinishedLoad => false;

    /// <param name="endcall">Called once, when all parts of the building have loaded.</param>
    public virtual void CreateBuilding(Action? endcall) => m_endcallfunc = endcall;

    /// <summary>Called by subclasses whenever a part of the building has loaded. After the last part, shows the building's state.</summary>
    protected virtual void TriggerCreateEnd()
    {
        if (!IsFinishedLoad) return;
        _initShowState(true);
        CallOnce(ref m_endcallfunc);
    }

    /// <param name="isfirst">False if the building has only changed its model.</param>
    protected virtual void _initShowState(bool isfirst)
    {
        ShowStateEffects();
        _updateIsChoosed();
        _updateIsInEditor();
        OnFuncUpdateChange();
    }

    /// <summary>Plays the effect with which the building disappears.</summary>
    /// <param name="removetype">Why the building disappears, a <see cref="BuildingRemoveType"/>.</param>
    public virtual void AddRemoveEffect(int removetype) { }

    public virtual void ToDestroy()
    {
        m_isdestroy = true;
        disPoseHead();
        BaseEffect.End(ref m_upgradingEffect);
        BaseEffect.End(ref m_repairEffect);
        RemoveDefalutEffect();
    }

    public virtual void createHead() { }

    public virtual void disPoseHead() => HeadManager.Remove(ref m_head);

    [ForScripts] public void SetHeadVisible(bool visible)
    {
        m_headVisible = visible;
        UpdateHeadVisible();
    }

    public virtual BuildingEditorBaseHead? createBuildingRemoveHead() => null;
    public virtual BuildingEditorBaseHead? createBuildingCleanUpHead() => null;
    public virtual void UpdateBeAttackHeadShow() { }

    /// <summary>Returns the area of the marker's timer, so that the tutorial can point at it.</summary>
    public UIWidget? GetCountTimeGuideArea() => m_data.GetIsCountTime() ? m_head?.GetCountTimeGuideArea() : null;
    public virtual UIWidget? GetCreateSureArea() => null;

    /// <summary>Creates the marker above an obstacle that is being cleared. Obstacles have no marker at other times.</summary>
    protected void updateObstacleCreateHead()
    {
        if (GetIsObstacleBuilding() && m_data.GetIsRemoving() && m_head is null) createHead();
    }

    void UpdateHeadVisible() => m_head?.setVisible(m_isincamrea && m_headVisible);

    public virtual void CreateInterHeroModel() { }
    public virtual void RemoveInterHero() { }

    protected static void PlaySound(string sound) => SoundManager.Instance.playUIEffectSound(sound, false, null);
}
