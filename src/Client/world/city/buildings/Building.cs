using System.Numerics;
using static Client.BuildingDefine;

namespace Client;

/// <summary>
/// A building as it stands in the city: joins its record to a sign above it, to what its state looks like, and to the player's choice. Its
/// kinds bring the picture. What has no server id yet is still looking for its place. Once destroyed it does nothing more.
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
    /// <summary>What arrives later is given back.</summary>
    protected bool m_isdestroy;
    protected bool m_isincamrea = true;
    bool m_headVisible = true;
    Action? m_endcallfunc;

    public BuildingVo GetBuildingData() => m_data;
    public bool GetIsObstacleBuilding() => m_data.GetIsObstacleBuilding();
    public bool GetCanMove() => m_data.GetCanMove();
    /// <summary>For scripts to fill: a siege may forbid it.</summary>
    public bool GetIsCanMoveConsiderZombieAlert() => GetCanMove();
    public bool GetIsCanTouchMoveConsiderZombieAlert() => m_data.GetIsNewTempData() ? GetCanMove() : GetIsCanMoveConsiderZombieAlert();
    public bool GetHadChooseAction() => m_data.GetHadChooseAction();
    public bool GetIsInEditorChoosed() => m_ischoosed && m_isineditor;

    // Coming and going

    /// <summary>False until all that is to be seen of it is there.</summary>
    public virtual bool IsFinishedLoad => false;

    /// <param name="endcall">Called once, when it stands.</param>
    public virtual void CreateBuilding(Action? endcall) => m_endcallfunc = endcall;

    /// <summary>Kinds call it whenever a part has arrived; the last one counts.</summary>
    protected virtual void TriggerCreateEnd()
    {
        if (!IsFinishedLoad) return;
        _initShowState(true);
        var endcall = m_endcallfunc;
        m_endcallfunc = null;
        endcall?.Invoke();
    }

    /// <param name="isfirst">False after its model has changed.</param>
    protected virtual void _initShowState(bool isfirst)
    {
        ShowFortunes();
        _updateIsChoosed();
        _updateIsInEditor();
        OnFuncUpdateChange();
    }

    /// <summary>What is seen as it goes.</summary>
    /// <param name="removetype">A <see cref="BuildingRemoveType"/>.</param>
    public virtual void AddRemoveEffect(int removetype) { }

    public virtual void ToDestroy()
    {
        m_isdestroy = true;
        disPoseHead();
        End(ref m_upgradingEffect);
        End(ref m_repairEffect);
        RemoveDefalutEffect();
    }

    // The head above it

    public virtual void createHead() { }

    public virtual void disPoseHead()
    {
        if (m_head is null) return;
        HeadManager.Instance.dispose(m_head);
        m_head = null;
    }

    [ForScripts] public void SetHeadVisible(bool visible)
    {
        m_headVisible = visible;
        UpdateHeadVisible();
    }

    public virtual BuildingEditorBaseHead? createBuildingRemoveHead() => null;
    public virtual BuildingEditorBaseHead? createBuildingCleanUpHead() => null;
    public virtual void UpdateBeAttackHeadShow() { }

    /// <summary>Where the tutorial points when it speaks of the time that runs.</summary>
    public UIWidget? GetCountTimeGuideArea() => m_data.GetIsCountTime() ? m_head?.GetCountTimeGuideArea() : null;
    public virtual UIWidget? GetCreateSureArea() => null;

    /// <summary>What lies in the way has a head only while it is being cleared.</summary>
    protected void updateObstacleCreateHead()
    {
        if (GetIsObstacleBuilding() && m_data.GetIsRemoving() && m_head is null) createHead();
    }

    void UpdateHeadVisible() => m_head?.setVisible(m_isincamrea && m_headVisible);

    // Heroes who stand at it

    public virtual void CreateInterHeroModel() { }
    public virtual void RemoveInterHero() { }

    protected static void PlaySound(string sound) => SoundManager.Instance.playUIEffectSound(sound, false, null);
}
